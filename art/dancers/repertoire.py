"""Every clip, and the files that hold them: a scene loads only what it needs."""
import dances
import lineup
import venues

SHOW = dances.FRAME | lineup.WALKS | dances.MOVES | dances.WINS
#: one dancer alone in the theatre, by the old numbers
THEATRE = {'dance_002': dances.MOVES['dance_02'], 'dance_007': dances.MOVES['dance_07_3'], 'dance_010': dances.MOVES['dance_10_1'],
           'dance_011': dances.MOVES['dance_11_1'], 'dance_012': dances.MOVES['dance_12_1']}
#: file: its clips
SETS = {'dress': venues.DRESS, 'hub': venues.HUB, 'intro': venues.INTRO, 'photo': venues.PHOTO, 'cover': venues.COVER, 'gym': venues.GYM,
        'face': venues.FACE, 'salon': venues.SALON, 'restaurant': venues.RESTAURANT, 'clinic': venues.CLINIC,
        'crew_girl': venues.CREW, 'crew_boy': venues.CREW, 'show_girl': SHOW, 'show_boy': SHOW, 'theatre': THEATRE}
CLIPS = {name: clip for clips in SETS.values() for name, clip in clips.items()}
