"""Every clip, and the files that hold them: a scene loads only what it needs."""
import dances
import lineup
import venues

SHOW = dances.FRAME | lineup.WALKS | dances.MOVES | dances.WINS
#: one dancer alone in the theatre, by the old numbers
THEATRE = {'dance_002': dances.MOVES['dance_02'], 'dance_007': dances.MOVES['dance_07_3'], 'dance_010': dances.MOVES['dance_10_1'],
           'dance_011': dances.MOVES['dance_11_1'], 'dance_012': dances.MOVES['dance_12_1']}
#: the second of two dancers in the first story, who is seen in a mirror, walks beside her friend
TWIN = {'a_b_06_twin': lineup.walk(lineup.A_B, lineup.reflected(lineup.A[5]), lineup.reflected(lineup.B[5]), 'R:high L:out laugh'),
        'b_a_01_twin': lineup.walk(lineup.B_A, lineup.reflected(lineup.B[0]), lineup.reflected(lineup.A[0]), 'L:out R:wave look-R laugh')}
#: file: its clips
SETS = {'dress': venues.DRESS, 'hub': venues.HUB, 'intro': venues.INTRO | TWIN, 'fans': venues.FANS, 'photo': venues.PHOTO, 'cover': venues.COVER, 'gym': venues.GYM,
        'face': venues.FACE, 'home': venues.HOME, 'salon': venues.SALON, 'restaurant': venues.RESTAURANT, 'clinic': venues.CLINIC,
        'crew_girl': venues.CREW, 'crew_boy': venues.CREW, 'show_girl': SHOW | dances.PRIZE, 'show_boy': SHOW, 'theatre': THEATRE,
        'chorus_girl': dances.CHORUS, 'chorus_boy': dances.CHORUS}
CLIPS = {name: clip for clips in SETS.values() for name, clip in clips.items()}
