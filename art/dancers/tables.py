"""What the game plays by name, and how long it waits for it; checked against the finished files."""
import json

import glb

#: move: what the dancers play one after another, by their places 1 to 6, and how long the move lasts
ALL = '123456'
FORMATION_A = {
    0: (9.7, {'1': '01_2 01_3 01_3 01_4', '23': '01_1 01_2 01_3 01_4', '456': '01_1 01_1 01_2 01_4'}),
    1: (8.2, {ALL: '02'}),
    2: (7.567, {ALL: '03_1'}),
    3: (8.27, {ALL: '04_1'}),
    5: (7.434, {ALL: '06_1'}),
    6: (7.367, {'1': '07_3 07_5 07_6', '23': '07_1 07_3 07_4 07_6', '456': '07_2 07_3 07_6'}),
    7: (8.4, {'1': '08_1 08_4 08_6 08_7', '23': '08_1 08_2 08_4 08_5 08_7', '456': '08_1 08_3 08_4 08_7'}),
    8: (7.367, {ALL: '09_1'}),
    9: (6.567, {'1': '10_1 10_2', '23456': '10_1 10_3'}),
    10: (7.034, {'1': '11_1 11_2 11_4 11_5 11_7 11_8', '2': '11_1 11_3 11_4 11_7 11_8', '3': '11_1 11_4 11_6 11_7 11_8',
                 '4': '11_1 11_3 11_4 11_7 11_9', '5': '11_1 11_2 11_4 11_5 11_7 11_9', '6': '11_1 11_4 11_6 11_7 11_9'}),
    11: (9.634, {'1': '12_1', '24': '12_2', '36': '12_3', '5': '12_4'}),
}
FORMATION_B = {
    0: (6.7, {'12': '01_2 01_3 01_4', '3456': '01_1 01_2 01_4'}),
    1: (8.2, {ALL: '02'}),
    2: (7.567, {ALL: '03_1'}),
    3: (8.27, {ALL: '04_1'}),
    4: (5.67, {'136': '05_2', '245': '05_1'}),
    5: (7.434, {ALL: '06_1'}),
    6: (6.867, {'12': '07_3 07_4 07_6', '3456': '07_1 07_3 07_6'}),
    7: (8., {'12': '08_1 08_4 08_5 08_7', '3456': '08_1 08_2 08_4 08_7'}),
    8: (7.367, {ALL: '09_1'}),
    9: (6.567, {'12': '10_1 10_2', '3456': '10_1 10_3'}),
    10: (6.767, {'1': '11_1 11_4 11_5 11_7 11_8', '2': '11_1 11_2 11_4 11_7 11_8', '36': '11_1 11_4 11_5 11_7 11_9', '45': '11_1 11_2 11_4 11_7 11_9'}),
    12: (8.134, {'12': '13_1', '34': '13_2', '56': '13_3'}),
    13: (8.334, {'12': '14_1', '34': '14_3', '56': '14_2'}),
}
#: the camera's flights must end with their move
FLIGHTS = {**{f'dance_{move + 1:02}': time for move, (time, _) in {**FORMATION_B, **FORMATION_A}.items() if move not in (0, 6, 7, 8, 9, 10)},
           **{f'dance_{move + 1:02}_{name}': table[move][0] for name, table in (('a', FORMATION_A), ('b', FORMATION_B)) for move in (0, 6, 7, 8, 9, 10)},
           'StartEntry': 4., 'End': 4.7, 'Empty': None}
SIX = [f'{i:02}' for i in range(1, 7)]
SHOW = {'Idle': None, 'Win': 4.7, 'enter01_standby': None, 'enter02_standby': None, 'enter01': 3., 'enter02': 3.,
        **{f'win_{i}': 4.7 for i in SIX}, **{f'hello_{i}': 3.6 for i in SIX}, **{f'a_b_{i}': 1.833 for i in SIX}, **{f'b_a_{i}': 1.8 for i in SIX}}
GIRL = {**SHOW, **dict.fromkeys('prize prize_outer prize_low prize_slim prize_top greets'.split())}
#: state machine: the states that code plays or waits for, with the seconds it waits
PLAYED = {
    'UITemplates/ShowAnimController_girl': GIRL, 'UITemplates/ShowAnimController_boy': SHOW,
    'Controllers/Show': GIRL, 'Controllers/Dance': {**GIRL, 'Reaches': None}, 'Controllers/CoverPage': GIRL,
    'UITemplates/ShowCameraAnimParent': FLIGHTS,
    'Controllers/Intro': dict.fromkeys('Idle TalkIdle Speak1 Speak1_0 Speak2 Cheer CheerToo'.split()),
    'Controllers/IntroCrew': GIRL, 'Controllers/IntroTwin': GIRL,
    'Controllers/Dressup': dict.fromkeys(['Idle', 'Blend Tree', 'Win', 'Hurrays', 'Reaches']),
    'Controllers/PhotoStudio': dict.fromkeys(['Idle', 'Blend Tree']),
    'Controllers/Home': dict.fromkeys(['Idle', 'Blend Tree']),
    'Controllers/MakeUp': dict.fromkeys(['Idle', 'Stay', 'CloseEyes', 'OpenEyes', 'Blend Tree', 'Win', 'Hurrays', 'Reaches']),
    'Controllers/Spa': dict.fromkeys(['Idle', 'Blend Tree', 'CloseEyes', 'OpenEyes', 'face_pain', 'face_perfume', 'Win', 'Hurrays', 'Reaches']),
    'Controllers/CoverShoot': dict.fromkeys('stand walk error win fall fall1 t_pose1 t_pose2 t_pose3 t_pose4 t_pose5'.split()),
    'Controllers/Gym': {**dict.fromkeys('Idle Win Reaches gym_friend gym_jump_start gym_jump_ing gym_jump_win gym_balance_start gym_balance_ing gym_balance_win '
                                        'gym_rotate_start gym_rotate_win'.split()),
                        'gym_jump_drop': 3.2, 'gym_balance_drop': 4.567, 'gym_rotate_drop': 3.33},
    'Controllers/HairSalon': {'Idle': None, 'Stand_look': None, 'Mirror_01': 3.3, 'Mirror_02': 3.6, 'Smile': None, 'Win': 5., 'Reaches': None},
    'Controllers/SalonDrop': dict.fromkeys(['Drop_Start', 'Drop_End']),
    'Controllers/SalonHair': dict.fromkeys(['start', 'end']),
    'Controllers/Restaurant': dict.fromkeys('Idle EatHamburger EatCake EatSalad DrinkJuice DrinkCoffee look Win'.split()),
    'Controllers/CafeGuests': dict.fromkeys(['Idle', 'Leans', 'Win', 'LeansAndWins']),
    'Controllers/Clinic': dict.fromkeys('Stand Injection Thermometer Stethoscope Pill Spray IceBag Smile Stand_Look Win'.split()),
    'Controllers/Hub': dict.fromkeys('com_standby Town Ladder Wonder Offers OffersToo Joy Left Right com_standby_phone_in com_standby_phone_out du_pose01 du_pose02 Win'.split()),
    'Controllers/Leader': dict.fromkeys('Idle Pose Speak'.split()),
    'Controllers/Phone': dict.fromkeys('default com_standby_in com_standby_out'.split()),
    'Controllers/CrewGirl': dict.fromkeys('LeftIdle RightIdle'.split()),
    'Controllers/CrewBoy': dict.fromkeys('LeftIdle RightIdle'.split()),
}
#: these hold until code plays the next one
HELD = {'CloseEyes', 'Stay', 'com_standby_in', 'com_standby_out'}
#: clips with a voice
SPOKEN = ('du_pose01 du_pose02 du_pose03 du_bottom du_top photo_camera01 photo_camera02 photo_camera03 salon_mirror_01 salon_mirror_02 '
          'salon_standby_02 salon_win salon_standby_smile salon_proud_02 salon_proud_mirror_01 salon_proud_mirror_02 salon_proud_win salon_alone_02 salon_alone_win '
          'gym_jump01 gym_jump02 gym_jump03 stage_pose1 stage_pose2 stage_pose3 stage_pose4 stage_win_001 '
          'stage_win_002 face_happylook face_hi face_look face_no face_nod face_pain face_perfume face_see face_sing home_happylook home_hi home_look home_nod home_see Clinic_chiyao '
          'Clinic_dazhen Clinic_fubingdai Clinic_penwu Clinic_shengli Clinic_daiji02 restaurant_dengdaishiwu restaurant_cake '
          'restaurant_hamburger restaurant_salad restaurant_heguozhi restaurant_coffee restaurant_chibaohezu').split()
SLOTS = {'typeA': None, 'typeB': None, 'a_b': 1.833, 'b_a': 1.8}


def lengths(path):
    """The clips of a file with their seconds."""
    tree, _ = glb.read(path)
    return {clip['name']: max(tree['accessors'][s['input']]['max'][0] for s in clip['samplers']) for clip in tree['animations']}


def ways(machine):
    """From each state to the ones that follow it."""
    states = machine['states']
    result = {name: {state['next']} if 'next' in state else set() for name, state in states.items()}
    for way in machine.get('transitions', ()):
        for name in [way['from']] if 'from' in way else set(states) - {way['to']}:
            result[name].add(way['to'])
    return result


def reached(ways, start):
    seen, todo = set(), [start]
    while todo:
        state = todo.pop()
        if state not in seen:
            seen.add(state)
            todo += ways[state]
    return seen


def machine_problems(name, machine, clips):
    """What is missing, what is never entered, and what never comes back."""
    states, follow, played = machine['states'], ways(machine), PLAYED.get(name, {})
    yield from (f'no state {state}' for state in played if state not in states)
    for state, how in states.items():
        for clip in how.get('clips', [how['clip']] if 'clip' in how else []):
            if clip not in clips:
                yield f'{state}: no clip {clip}'
            elif played.get(state) and abs(clips[clip] - played[state]) > .002:
                yield f'{state}: {clips[clip]:.3f} s, not {played[state]}'
    entered = set().union(*(reached(follow, state) for state in [machine['start'], *(s for s in played if s in states)]))
    yield from (f'{state} is never entered' for state in states if state not in entered and not state.startswith('dance_'))
    if 'Show' not in name and name not in ('Controllers/Dance', 'Controllers/CoverPage', 'Controllers/IntroCrew', 'Controllers/IntroTwin'):
        rests = {state for state, how in states.items() if how.get('loop') or 'clip' not in how and 'clips' not in how} | HELD
        yield from (f'{state} has no way back' for state in states if state not in HELD and not reached(follow, state) & rests)


def problems(folder):
    """Everything that is wrong with the clips and state machines below assets/resources."""
    files = {path.stem: lengths(path) for path in sorted((folder / 'Animations').glob('*.glb'))}
    for kind in ('girl', 'boy'):
        clips = files.get(f'show_{kind}', {})
        for formation, table in (('A', FORMATION_A), ('B', FORMATION_B)):
            for move, (time, lists) in table.items():
                for places, parts in lists.items():
                    missing = [p for p in parts.split() if f'dance_{p}' not in clips]
                    total = sum(clips.get(f'dance_{p}', 0) for p in parts.split())
                    if missing or abs(total - time) > .002:
                        yield f'{kind} {places}, move {move} in {formation}: {total:.3f} s, not {time}; missing {missing}'
    known = {name for clips in files.values() for name in clips}
    yield from (f'no clip {name}, though it has a voice' for name in SPOKEN if name not in known)
    for file in 'lineup', 'lineup_show', 'lineup_show_tablet', 'lineup_studio', 'lineup_studio_tablet', 'lineup_vote', 'lineup_vote_tablet', 'lineup_title', 'lineup_title_tablet':
        slots = files.get(file, {})
        yield from (f'{file}: {name}' for name, time in SLOTS.items() if name not in slots or time and abs(slots[name] - time) > .002)
    for name in PLAYED:
        path = folder / f'{name}.controller.json'
        if not path.exists():
            yield f'no {path.name}'
            continue
        machine = json.loads(path.read_text())
        clips = {}
        for file in machine['clips']:
            clips |= lengths(folder / f'{file}.glb')
        yield from (f'{name}: {problem}' for problem in machine_problems(name, machine, clips))
