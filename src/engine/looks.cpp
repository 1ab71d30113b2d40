#include "engine/looks.h"

#include <fmt/format.h>

namespace engine {

namespace {

using Kind = Property::Kind;

constexpr Color white{1, 1, 1, 1}, none{0, 0, 0, 0};
constexpr Property mainTexture{Kind::Texture, "_MainTex", white}, mainColor{Kind::Color, "_Color", white}, dye{Kind::Color, "_Discolor", none, false},
    rim{Kind::Color, "_RimColor", {1, 0.86f, 0.78f, 0.35f}}, shine{Kind::Float, "_Shine", {0.06f, 0, 0, 0}};

constexpr Property lit[] = {mainTexture, mainColor, dye, rim, {Kind::Float, "_Shine", {0.12f, 0, 0, 0}}};
// Cloth has the broad sheen of satin; what is woven or knitted says so, with 1, and a fluffy towel with 2.
constexpr Property cloth[] = {mainTexture, mainColor, dye, rim, {Kind::Float, "_Shine", {0.12f, 0, 0, 0}}, {Kind::Float, "_Weave", none}};
// Make-up, lashes and shadows on the floor do not gleam.
constexpr Property layer[] = {mainTexture, mainColor, dye, {Kind::Color, "_RimColor", none}, {Kind::Float, "_Shine", none}};
constexpr Property skin[] = {
    mainTexture, mainColor, dye, rim, shine, {Kind::Texture, "_DetailTex2", none, false}, {Kind::Texture, "_DetailTex3", none, false}};
constexpr Property plain[] = {mainTexture, mainColor};
constexpr Property dyed[] = {mainTexture, mainColor, dye};
constexpr Property additive[] = {mainTexture, mainColor, {Kind::Color, "_TintColor", {0.5f, 0.5f, 0.5f, 0.5f}}};
// A polished floor: what it mirrors, and where that stands (PolishedFloor).
constexpr Property dissolve[] = {mainTexture,
                                 mainColor,
                                 dye,
                                 rim,
                                 shine,
                                 {Kind::Float, "_Cutoff", none},
                                 {Kind::Float, "_Revert", none},
                                 {Kind::Texture, "_Behind", none, false},
                                 {Kind::Color, "_BehindAt", none},
                                 {Kind::Float, "_BehindFar", none}};
constexpr std::string_view polish = R"(
// What stands behind a polished floor lies mirrored in it: the farther away it is, the softer, and the more slantingly one looks, the clearer.
vec4 Polished(vec4 seen) {
    vec3 place = low + inside * (high - low), view = normalize(toEye);
    float way = (place.z + _BehindFar) / max(view.z, .01);
    vec2 met = vec2(place.x - view.x * way, view.y * way) * _BehindAt.zw + _BehindAt.xy;
    vec3 mirrored = textureLod(_Behind, met, 4. + .3 * way).rgb;
    mirrored = mix(mirrored, vec3(.70, .36, .86), smoothstep(-.3, .05, min(mirrored.r, mirrored.g) - mirrored.b));  // gold on blue would be mud
    float clear = step(.01, _BehindFar) * smoothstep(.6, .95, normalize(normal).y) * mix(.2, .6, pow(1. - view.y, 3.));
    clear *= 1. - .8 * smoothstep(.35, .6, seen.g);  // gold and cream are bright by themselves
    return vec4(mix(seen.rgb, mirrored, clear * smoothstep(.2, 1., max(mirrored.r, mirrored.g))), seen.a);
})";
constexpr Property cast[] = {{Kind::Color, "_TintColor", {0.20f, 0.04f, 0.28f, 0.62f}}};
constexpr Property crossfade[] = {
    mainTexture, {Kind::Texture, "_tex1", none}, {Kind::Float, "_startTime", none}, {Kind::Float, "_endTime", none}, {Kind::Float, "_now", none}};

constexpr Look looks[] = {
    {"lit", 2000, Look::Mix::Solid, cloth, R"(
        satin = true;
        vec4 base = Surface();
        vec3 place = low + inside * (high - low), thread = place * 1700.;  // small stitches in rows, as long as the screen can show them
        vec3 outward = normalize(cross(dFdx(thread), dFdy(thread)));
        vec2 stitch = vec2(thread.x - sign(outward.x * outward.z) * thread.z, thread.y);  // rows run round her; along them the pattern would smear
        float raised = abs(sin(stitch.x * .5 + 1.5708 * floor(stitch.y / 3.1416))) * abs(sin(stitch.y));
        float upright = smoothstep(.45, .8, abs(outward.x) + abs(outward.z));
        if (_Weave > 1.5) return Lit(vec4(Fluffy(base.rgb, place * 520.), base.a), vec3(.74, .62, .72));
        base.rgb *= 1. + _Weave * .15 * upright * smoothstep(1.6, .7, length(fwidth(stitch))) * (raised - .45);
        float white = smoothstep(.62, .95, min(base.r, min(base.g, base.b)));  // it lights its own folds, or it would look unwashed
        vec3 folds = mix(vec3(.60, .50, .66), vec3(.86, .77, .88), white);
        float gold = smoothstep(.25, .55, min(base.r, base.g) - base.b) * smoothstep(.50, .70, base.g);  // its shade is orange: brown would be mud
        return Lit(base, mix(folds, vec3(.98, .80, .55), gold));)",
     R"(
float Tuft(vec3 at) { return fract(sin(dot(at, vec3(12.9898, 78.233, 37.719))) * 43758.5453); }
float Tufts(vec3 at) {
    vec3 cell = floor(at), soft = smoothstep(0., 1., at - cell);
    vec4 near = vec4(Tuft(cell), Tuft(cell + vec3(1., 0., 0.)), Tuft(cell + vec3(0., 1., 0.)), Tuft(cell + vec3(1., 1., 0.)));
    cell.z += 1.;
    vec4 far = vec4(Tuft(cell), Tuft(cell + vec3(1., 0., 0.)), Tuft(cell + vec3(0., 1., 0.)), Tuft(cell + vec3(1., 1., 0.)));
    vec4 between = mix(near, far, soft.z);
    vec2 rows = mix(between.xz, between.yw, soft.x);
    return mix(rows.x, rows.y, soft.y) - .5;
}
// A towel is a soft pile of tiny tufts, no two of which are alike; where it turns away, light shines through them.
vec3 Fluffy(vec3 cloth, vec3 at) {
    float turns = 1. - max(dot(normalize(normal), normalize(toEye)), 0.);
    cloth *= 1.04 + .11 * smoothstep(1.4, .5, length(fwidth(at))) * Tufts(at);
    return mix(cloth, sqrt(cloth), .7 * turns * turns);
})"},
    {"skin", 2000, Look::Mix::Solid, skin, R"(
        flushed = .4;
        vec4 base = Surface();
        base.rgb *= vec3(.99, 1.005, 1.06);  // in warm light, warm skin would look sunburnt
        base.rgb *= 1. + max(_Color.b - .97 * _Color.g, 0.) * vec3(0., 1.9, -1.7);  // and so would a rosy one in any light
        float brown = smoothstep(.22, .46, _Color.r - _Color.b);
        float tone = dot(base.rgb / max(_Color.rgb, vec3(.01)), vec3(.3, .59, .11));
        base.rgb = mix(base.rgb, _Color.rgb * (.35 + .65 * min(tone, .92)), .64 * brown);  // what is rosy shade on fair skin would be red stains
        base.rgb *= mix(vec3(1.), vec3(.97, .99, 1.07), brown);  // it is no orange
        vec3 own = texture(_MainTex, spot).rgb;
        float rosy = smoothstep(.60, .53, own.g / own.r) * smoothstep(.5, .7, own.r);  // her tongue is so whatever the skin
        float lips = smoothstep(1.1, .9, length((spot - vec2(.555, .272)) / vec2(.120, .048)));
        rosy = mix(rosy, .20 * smoothstep(.78, .66, own.g / own.r) * smoothstep(.75, .90, own.r), lips);  // so are lips, a little
        rosy = max(rosy, smoothstep(1.1, 1.3, own.b / own.r));                                            // and so are shorts
        base.rgb = mix(base.rgb, own * shade.rgb, rosy * min(2. * brown, 1.));
        base.rgb *= 1. - .45 * lips * brown * smoothstep(.90, .60, own.r);  // a smile is seen from afar
        base = Over(texture(_DetailTex2, spot2), base);
        base = Over(texture(_DetailTex3, spot), base);
        float turns = 1. - max(dot(normalize(normal), normalize(toEye)), 0.);
        base.rgb *= mix(vec3(1.03), mix(vec3(.93, .74, .70), vec3(.90, .84, .84), brown), smoothstep(.12, .85, turns));  // light goes through a cheek that turns away
        vec4 seen = Lit(base, vec3(.96, .80, .755));  // a face that looks down shall not turn dark
        float glow = pow(max(dot(normalize(normal), normalize(normalize(sun + vec3(0., .4, 0.)) + normalize(toEye))), 0.), 9.);
        seen.rgb += Spotlit() * brown * glow * (.06 * base.rgb + vec3(.04, .038, .03));  // light lies softly on it, or it would look like clay
        return seen;)"},
    // Eyes are as white on the side of the shadow: she looks at one with both.
    {"eye", 2000, Look::Mix::Solid, lit,
     "flushed = .4; vec4 base = Surface(); return vec4(mix(Lit(base, vec3(.86, .78, .90)).rgb, base.rgb * 1.04 * Spotlit(), .70), base.a);"},
    // Fine streams of hair in three tones of one colour. Light runs round her head in one band across them, and once more over hanging locks. Each
    // hair takes it a little higher or lower, and ends sooner or later than its neighbours.
    {"hair", 2000, Look::Mix::Frayed, lit, R"(
        float wet = smoothstep(.6, 1., _Shine), hairs = Hairs() * (1. - .75 * wet);  // wet ones stick together
        vec4 base = Surface() / max(shade.a, .01);  // which says where hair thins out on the skin
        base.rgb = mix(base.rgb, vec3(dot(base.rgb, vec3(.3, .59, .11)) * 1.35), .26 * _Discolor.a);  // dyed hair is no neon light
        float tone = texture(_MainTex, vec2(spot.x, .55), 1.5).g - .80;
        base.a *= smoothstep(0., .05, .93 + tone * .7 + hairs * .16 - spot.y * step(spot.y, 7.));
        base.a *= smoothstep(0., .25, 1.7 * shade.a - .5 + hairs * .8);
        if (base.a < .1) discard;
        if (spot.y > 7.) return Lit(vec4(vec3(.93, .24, .47) * shade.rgb, base.a), vec3(.60, .50, .66));  // ribbons are never dyed
        vec3 own = mix(_Color.rgb, mix(_Discolor.rgb, vec3(dot(_Discolor.rgb, vec3(.3, .59, .11)) * 1.35), .26), _Discolor.a);
        float dark = smoothstep(.58, .36, max(own.r, max(own.g, own.b)));  // white light would lie on dark hair like dust: it gleams in a warm brown
        gloss = mix(vec3(1.), vec3(1., .70, .52), dark) * (spot.y < -1. ? 1.4 * smoothstep(.70, 1., texture(_MainTex, spot).r) : 1.);  // and on single curls
        // Candy colours, which no hair has by nature, show every strand: in one smooth tone they would be a plastic cap.
        vec3 pure = own / max(max(own.r, own.g), max(own.b, .01));
        float earthy = min(pure.r, pure.g) - pure.b - .5 * max(pure.g - pure.r, 0.);
        float candy = smoothstep(.2, .55, 1. - min(pure.r, min(pure.g, pure.b))) * smoothstep(.2, .05, earthy) * (1. - dark) * (1. - wet) * step(-1., spot.y);
        vec3 deeper = .50 + .42 * base.rgb / max(max(base.r, base.g), max(base.b, .01));
        if (!gl_FrontFacing) {  // inside no light runs along it: it is one soft shadow, darkest behind her neck, and light where it flies up
            float flies = smoothstep(.05, .4, normalize(normal).y);
            float outside = max(smoothstep(.1, .5, abs(inside.x - .5)) * .5 + smoothstep(.6, .1, inside.y) * .5, flies);
            return vec4(base.rgb * deeper * (1. + 2.8 * hairs + .5 * tone) * mix(mix(.54, .74, candy), .84, outside) * mix(ambient, sunlight, .7 * flies) * Spotlit(), base.a);
        }
        vec3 n = normalize(normal), view = normalize(toEye);
        float towards = dot(n, view), round = .5 * smoothstep(.2, .85, towards) + .5 * smoothstep(.6, 1., towards);
        float falls = smoothstep(.15, .45, spot.y), tip = smoothstep(.55, .85, spot.y) * (1. - wet), open = smoothstep(.66, 1., shade.b);
        open = mix(open, 1., .7 * wet);
        // Deep hairs have a purer colour, light ones a paler one. So have the sides of a lock, its middle and its tip.
        float stream = .7 * tone * (1. - falls) + mix(1.7, 1.1 + .5 * tip, falls) * mix(.5, 1., open) * hairs;
        if (spot.y > -1.) base.rgb = own;
        float deep = 1.45 + .9 * wet - 1.5 * stream - .8 * round - .45 * tip - .45 * open;
        base.rgb *= pow(.34 + .66 * pure, vec3(deep)) * (.82 + .6 * stream + .26 * round + .15 * tip);
        // Brown and fair hair is more or less bright by that. One pure colour, as crimson or blue, would be a cap: its deep hairs are dark, and its light ones pale.
        float vivid = max(smoothstep(.70, .50, dot(pure, vec3(.3, .59, .11))), .35 * smoothstep(1., .9, pure.r));
        vivid *= (1. - dark) * (1. - wet) * step(-1., spot.y);
        base.rgb *= exp2(-vivid * (.45 * max(deep - .35, 0.) + .5 * (1. - .5 * candy) * smoothstep(.10, .0, spot.y)));
        base.rgb += (base.a - base.rgb) * (1. - .7 * candy) * max(vivid - .35, 0.) * max(.55 - deep, 0.) * vec3(.52, .46, .40);
        // Strands part it also where single hairs are too fine for the screen: the deep ones are pure, the others pale.
        float strands = vivid * (texture(_MainTex, vec2(spot.x, .55)).g - .89 + hairs);
        base.rgb *= pow(.34 + .66 * pure, vec3(-9. * min(strands, 0.))) * (1. + 3. * strands);
        // Candy colours have wisps besides, from raspberry in the depth to rose on the light.
        float wisps = texture(_MainTex, vec2(spot.x * 1.5 + .3, .4 + .2 * spot.y), 1.1).g - .90 + hairs;
        base.rgb *= pow(.34 + .66 * pure, vec3(-7.5, -7.5, -3.) * candy * min(wisps, 0.)) * (1. + 3. * candy * wisps);
        base.rgb *= mix(vec3(.94, .84, .91), vec3(1.), round) * mix(mix(vec3(.82, .69, .62), vec3(.91, .85, .86), candy), vec3(1.), open);  // and valleys between locks are cool
        // So is what hangs behind her arms, and all that hangs down her back: locks before her shoulders stand out from it.
        base.rgb *= mix(vec3(1.), mix(vec3(.92, .82, .70), vec3(.94, .90, .94), candy), smoothstep(.1, -.5, n.y) * falls);
        base.rgb *= mix(vec3(1.), mix(vec3(.84, .72, .62), vec3(.88, .80, .86), candy), smoothstep(.62, .38, inside.z) * falls);
        vec4 result = Lit(base, vec3(.80, .64, .68));
        result.rgb /= max(.25 + .75 * max(result.r, max(result.g, result.b)), 1.);  // fair hair stays fair on a bright stage, and is not burnt white
        float above = dot(n, normalize(view + vec3(0., .55, 0.) + .2 * sun));  // the lamp hangs above whoever looks on: both sides gleam
        float uneven = .10 * tone + .32 * hairs, ring = spot.y - .15 + uneven, lower = spot.y - .60 + 2.4 * uneven;
        float gleam = (exp(-ring * ring * 900.) + .3 * exp(-ring * ring * 120.)) * smoothstep(0., .55, n.y);  // less at her forehead
        gleam = (gleam + .70 * exp(-lower * lower * 216.) + .2 * exp(-lower * lower * 32.)) * smoothstep(.45, .95, above);
        float broad = spot.y - .26 + 1.1 * strands, breaks = spot.y - .27 + 1.5 * wisps;
        gleam += vivid * .42 * exp(-broad * broad * 50.) * smoothstep(.45, .95, above) * (1. - candy);
        // On candy colours it is narrow, and strands that lie deeper have none of it.
        gleam = mix(gleam, .25 * gleam + exp(-breaks * breaks * 400.) * smoothstep(.45, .95, above) * smoothstep(-.10, .08, wisps), candy);
        if (spot.y < -1.) gleam = .5 * pow(max(above, 0.), 9.);
        gleam *= (1. + 1.6 * hairs) * min(_Shine * 2.9, 1.);
        // What gleams is a lighter tone of the hair's own colour: white light on it would be chalk.
        vec3 light = mix(pure, vec3(1.), .18 + .10 * vivid) * gloss * mix(1., .36, dark);
        result.rgb += max(1.08 * base.a - result.rgb, 0.) * light * shade.rgb * Spotlit() * min(gleam, 1.);
        // Water lies on wet strands in long soft streaks, as white as the lamp: fine ones are the grain of wood.
        float thin = .6 * sin(spot.x * 74. + 2. * sin(spot.y * 9.)) + .4 * sin(spot.x * 33. + 2. * sin(spot.y * 5. + 1.)) + .6 * hairs;
        float streak = smoothstep(.1, .9, thin) * smoothstep(.45, .95, towards) * smoothstep(-.3, .7, sin(spot.y * 13. + spot.x * 40.));
        result.rgb += max(base.a - result.rgb, 0.) * vec3(1., .93, .88) * Spotlit() * wet * streak * .4;
        return result;)",
     R"(
float Chance(vec2 at) { return fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453); }
// How light single hairs are (-.5 to .5). They are as fine as the screen can show.
float Hairs() {
    float pixel = abs(dFdx(spot.x)) + abs(dFdy(spot.x)), sum = 0.;
    if (spot.y < -1. || pixel > .022) return 0.;  // curls are painted, and from afar none is seen
    for (int i = 0; i < 4; ++i) {
        float many = i == 0 ? 45. : i == 1 ? 100. : i == 2 ? 220. : 480.;
        vec2 at = vec2(spot.x * many + .12 * sin(spot.y * (3. + float(i))), spot.y * .8);
        vec2 cell = floor(at), in_ = at - cell, soft = in_ * in_ * (3. - 2. * in_);
        vec4 c = vec4(Chance(mod(cell, many)), Chance(mod(cell + vec2(1., 0.), many)), Chance(mod(cell + vec2(0., 1.), many)), Chance(mod(cell + vec2(1.), many)));
        vec2 rows = mix(c.xy, c.zw, soft.y);
        sum += smoothstep(.9, .3, pixel * many) * mix(.05, .25, smoothstep(.05, .3, pixel * many)) * (mix(rows.x, rows.y, soft.x) - .5);
    }
    return sum * mix(.28, .44, smoothstep(0., .3, spot.y));
})"},
    {"layer", 3000, Look::Mix::Blended, layer, "flushed = .4; return Lit(Surface(), vec3(.94, .85, .93));"},
    // Below each point of the floor the nearest limb counts (FloorShadow).
    {"shadow", 3000, Look::Mix::Blended, cast, R"(
        vec2 at = bones[3].xy + spot * bones[3].zw;
        float dark = 0.;
        for (int i = 2; i < int(bones[4].x); ++i) {
            vec4 ends = bones[3 * i], thick = bones[3 * i + 1], strong = bones[3 * i + 2];
            vec2 way = ends.zw - ends.xy;
            float part = clamp(dot(at - ends.xy, way) / max(dot(way, way), 1e-6), 0., 1.);
            float away = distance(at, ends.xy + way * part), edge = mix(thick.x, thick.y, part), soft = mix(thick.z, thick.w, part);
            dark = max(dark, smoothstep(edge + soft, edge - soft, away) * mix(strong.x, strong.y, part));
        }
        return vec4(_TintColor.rgb, 1.) * dark * bones[4].y * _TintColor.a;)"},
    // Her limbs, from below, in a polished floor (FloorReflection).
    {"reflection", 3000, Look::Mix::Blended, {}, R"(
        vec2 at = bones[3].xy + spot * bones[3].zw;
        float far = bones[4].y, size = far / (far - at.y);
        at = vec2(at.x, bones[4].z * at.y / far) * size;
        vec4 seen = vec4(0.);
        for (int i = 2; i < int(bones[4].x); ++i) {
            vec4 ends = bones[3 * i], thick = bones[3 * i + 1];
            vec2 way = ends.zw - ends.xy;
            float part = clamp(dot(at - ends.xy, way) / max(dot(way, way), 1e-6), 0., 1.);
            float away = distance(at, ends.xy + way * part), edge = mix(thick.x, thick.y, part), soft = .012 + bones[5].y * max(at.y, 0.);
            seen += vec4(bones[3 * i + 2].rgb, 1.) * smoothstep(edge + soft, edge - soft, away) * (1. - seen.a);
        }
        return clamp(seen, 0., 1.) * bones[4].w * smoothstep(bones[5].x, .2, at.y);)"},
    {"unlit", 3000, Look::Mix::Blended, plain, "return Surface();"},
    {"additive", 3000, Look::Mix::Blended, additive, "return vec4(Surface().rgb * _TintColor.rgb * 2. * _TintColor.a * 2., 0.);"},
    // For a plain picture over the whole screen: what is flat gets deeper colours, and whoever stands there stays in the light (DrawList::Shade).
    {"dusk", 3000, Look::Mix::Blended, {}, "return vec4(0.);"},
    {"night", 3000, Look::Mix::Blended, {}, "return vec4(0.);"},  // the same, but in the picture's colour
    {"mask", 1990, Look::Mix::DepthOnly, {}, "return vec4(0.);"},
    {"polished", 2000, Look::Mix::Solid, dissolve, "satin = true; return Polished(Lit(Surface(), vec3(.60, .50, .66)));", polish},
    {"dissolve", 2000, Look::Mix::Solid, dissolve, R"(
        // A front of small grains runs through the thing from its top to its foot, with a golden seam.
        vec3 grain = floor(inside * 40.);
        float place = inside.y * .85 + .15 * fract(sin(dot(grain, vec3(12.9, 78.2, 37.7))) * 43758.5);
        float ahead = _Revert > .5 ? _Cutoff - place : place - _Cutoff;
        if (_Revert > .5 ? ahead <= 0. && _Cutoff < 1. : ahead < 0.) discard;
        bool moving = _Cutoff > 0. && _Cutoff < 1.;
        satin = true;
        return Polished(Lit(Surface(), vec3(.60, .50, .66))) + (moving && ahead < .05 ? vec4(1., .76, .3, 0.) : vec4(0.));)",
     polish},
    {"ui", 3000, Look::Mix::Blended, dyed, "return Surface();"},
    // Only what lies round the picture: a rim as buttons have it, and light beyond.
    {"rim", 3000, Look::Mix::Blended, plain, R"(
        vec2 pixel = 1. / vec2(textureSize(_MainTex, 0));
        float rim = 0., light = 0.;
        for (int i = 0; i < 16; ++i) {
            vec2 way = vec2(cos(float(i) * .3927), sin(float(i) * .3927)) * pixel;
            rim = max(rim, Covered(spot + way * 9., 1.));
            light += Covered(spot + way * 18., 3.) + Covered(spot + way * 34., 4.);
        }
        light = smoothstep(0., 15., light);
        return Over(vec4(1., .965, .82, 1.) * smoothstep(.25, .75, rim), vec4(1., .82, .22, 1.) * light) * _Color.a * shade.a;)",
     "float Covered(vec2 at, float blur) { return at == clamp(at, 0., 1.) ? textureLod(_MainTex, at, blur).a : 0.; }"},
    // A picture that was cut out, with a border round it.
    {"sticker", 3000, Look::Mix::Blended, plain, R"(
        vec2 size = vec2(textureSize(_MainTex, 0)), wide = size.y / size * .029;
        float border = 0., blur = log2(size.y * .009);
        for (int i = 0; i < 16; ++i) {
            vec2 way = vec2(cos(float(i) * .3927), sin(float(i) * .3927)) * wide;
            float near = 0.;  // of three places: else the border would follow each strand of a pom-pom
            for (int part = 0; part < 3; ++part) near += textureLod(_MainTex, spot + way * (.55 + float(part) * .25), blur).a;
            border = max(border, near / 3.);
        }
        return Over(Surface(), vec4(1., .965, .9, 1.) * smoothstep(.25, .75, border) * _Color.a * shade.a);)"},
    {"crossfade", 3000, Look::Mix::Blended, crossfade, R"(
        float part = _endTime > _startTime ? clamp((_now - _startTime) / (_endTime - _startTime), 0., 1.) : 1.;
        return mix(texture(_tex1, spot), texture(_MainTex, spot), part);)"},
};

}  // namespace

std::span<const Look> AllLooks() { return looks; }

const Look* FindLook(std::string_view name) {
    for (const Look& look : looks)
        if (look.name == name) return &look;
    return nullptr;
}

std::string PointProgram() {
    return fmt::format(R"(#version 300 es
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 facing;
layout(location = 2) in vec2 spotIn;
layout(location = 3) in vec2 spot2In;
layout(location = 4) in vec4 shadeIn;
layout(location = 5) in uvec4 joints;
layout(location = 6) in vec4 shares;
uniform mat4 camera;
uniform vec4 eye;       // where it is, or where it looks from when all its rays are parallel
uniform vec4 bones[{}]; // three rows each
uniform vec4 tiling;    // size, offset
uniform vec3 low, high; // the bounds of the mesh
uniform uint legs;      // the first row of hips and thighs, or 0: it is no skirt
centroid out vec3 normal, toEye;  // at the edge of a thing they are taken where it is, or fine bright dots would line it
out vec3 inside;
out vec2 spot, spot2;
centroid out vec4 shade;
// By which angle cloth is lifted so that it lies over a raised leg and hangs down beside it. A second layer stays above the first.
// What flies above the leg sinks towards it, or one would look below the hem.
float Lift(float aside, float far, float at, float raised, float thick) {{
    float sinks = smoothstep(.6, 1.2, raised) * smoothstep(1.7, 2.7, far / thick) * smoothstep(1.3, .5, abs(aside) / thick);
    thick -= .07 * min(far, .2);  // a thigh is narrower towards the knee
    float beside = max(abs(aside) - thick, 0.), height = thick + .002 - aside * aside / (2.2 * thick) - 2. * beside;
    float lies = raised + atan(height / far), more = lies - at + .1 * (at - 1.4);
    float lift = (more + sqrt(more * more + .002)) * .5;
    return (lift - .2 * tanh((lift - more) / .2) * sinks) * smoothstep(0., .6, at);
}}
// Turns a point of the cloth round the hip by that angle, in the plane in which the leg is raised, and the light on it as well.
void LieOver(uint leg, vec3 down, float hangs, inout vec3 world, inout vec3 normal) {{
    vec3 hip = vec3(bones[leg].w, bones[leg + 1u].w, bones[leg + 2u].w);
    vec3 along = -vec3(bones[leg].x, bones[leg + 1u].x, bones[leg + 2u].x);
    float thick = .052 * length(vec3(bones[leg].y, bones[leg + 1u].y, bones[leg + 2u].y));
    along = normalize(along);
    vec3 hinge = cross(down, along);
    float sine = length(hinge);
    if (sine < .1) return;
    hinge /= sine;
    vec3 ahead = cross(hinge, down), from = world - hip;
    float raised = atan(sine, dot(down, along)), aside = dot(from, hinge);
    vec2 place = vec2(dot(from, down), dot(from, ahead)), facing = vec2(dot(normal, down), dot(normal, ahead));
    float far = length(place), at = atan(place.y, place.x), lift = Lift(aside, far, at, raised, thick) * hangs;
    float slope = (Lift(aside + thick * .05, far, at, raised, thick) * hangs - lift) / (thick * .05);
    mat2 turn = mat2(cos(lift), sin(lift), -sin(lift), cos(lift));
    place = turn * place;
    facing = turn * facing;
    world = hip + hinge * aside + down * place.x + ahead * place.y;
    normal = hinge * (dot(normal, hinge) - dot(vec2(-place.y, place.x), facing) * slope) + down * facing.x + ahead * facing.y;
}}
void main() {{
    vec4 rows[3];
    for (int i = 0; i < 3; ++i)
        rows[i] = bones[joints.x * 3u + uint(i)] * shares.x + bones[joints.y * 3u + uint(i)] * shares.y +
                  bones[joints.z * 3u + uint(i)] * shares.z + bones[joints.w * 3u + uint(i)] * shares.w;
    vec4 point = vec4(place, 1.);
    vec3 world = vec3(dot(rows[0], point), dot(rows[1], point), dot(rows[2], point));
    normal = vec3(dot(rows[0].xyz, facing), dot(rows[1].xyz, facing), dot(rows[2].xyz, facing));
    float hangs = legs > 0u ? dot(vec4(greaterThanEqual(vec4(joints), vec4(bones[legs].w))), shares) : 0.;
    if (hangs > 0.) {{
        vec3 down = normalize(vec3(bones[legs].x, bones[legs + 1u].x, bones[legs + 2u].x));
        LieOver(legs + 3u, down, hangs, world, normal);
        LieOver(legs + 6u, down, hangs, world, normal);
    }}
    toEye = eye.xyz - world * eye.w;
    inside = (place - low) / max(high - low, vec3(1e-6));
    spot = spotIn * tiling.xy + tiling.zw;
    spot2 = spot2In;
    shade = shadeIn;
    gl_Position = camera * vec4(world, 1.);
}})",
                       MostBones * 3);
}

std::string PaintProgram(const Look& look) {
    std::string text = R"(#version 300 es
precision highp float;
centroid in vec3 normal, toEye;
in vec3 inside;
in vec2 spot, spot2;
centroid in vec4 shade;
out vec4 color;
uniform vec3 low, high; // the bounds of the mesh
uniform vec3 sun;       // towards it
uniform vec3 sunlight;
uniform vec3 ambient;
uniform vec4 rimlight;  // the room's colour, from behind, and how strong it is
uniform vec3 bounce;    // what its floor leaves of the light from below
uniform vec4 pool;      // of a spotlight: from its middle to the eye, and how far it reaches
uniform vec3 lamp;      // its colour
uniform vec3 dusk;      // beyond it
uniform vec4 beams[3];  // coloured ones that wander: from where they meet the floor to the eye, and how narrow they are; 0: there are none
uniform vec3 hues[3];
uniform float addition; // 1: adds its light to what is there
uniform float opaque;   // 1: replaces what is there
uniform vec4 veil;      // a shade that lies over it
uniform vec3 evening;   // how deep its own colours are; and how large a pixel is on a screen of 1 x 1
)";
    const auto has = [&](std::string_view name) {
        for (const Property& property : look.properties)
            if (property.name == name) return true;
        return false;
    };
    text += fmt::format("uniform vec4 bones[{}];\n", MostBones * 3);
    for (const Property& property : look.properties)
        text += fmt::format("uniform {} {};\n",
                            property.kind == Kind::Texture ? "sampler2D"
                            : property.kind == Kind::Color ? "vec4"
                                                           : "float",
                            property.name);
    text += "vec4 Over(vec4 above, vec4 below) { return above + below * (1. - above.a); }\n";
    if (has("_Color")) {
        // A flat picture up to twice as fine as the screen is shown as it is: its next smaller version would be blurred.
        text += fmt::format("vec4 Surface() {{\n    vec4 base = texture(_MainTex, spot{});\n    vec3 tint = base.rgb * _Color.rgb;\n",
                            has("_RimColor") ? "" : ", -.5");
        if (has("_Discolor"))
            text += fmt::format("    float grey = dot(base.rgb, vec3(.3, .59, .11));\n    tint = mix(tint, {}, _Discolor.a);\n",
                                has("_RimColor") ? "grey * _Discolor.rgb"
                                                 // no light falls on a picture: what is brightest in it gleams
                                                 : "mix(min(grey * 1.2, 1.) * _Discolor.rgb, vec3(1.), .6 * smoothstep(.66, 1., grey))");
        text += "    return vec4(tint * shade.rgb, base.a) * (_Color.a * shade.a);\n}\n";
    }
    if (has("_RimColor"))
        text += R"(float flushed = 1.;  // how much skin takes of coloured light; of beams even less: they lie on a face like stains
bool satin = false;  // it shines broadly and in its own colour
vec3 Spotlit() {
    vec3 light = pool.w > 0. ? mix(lamp, dusk, smoothstep(.8, 1.3, length((toEye - pool.xyz).xz) / pool.w)) : vec3(1.);
    if (beams[0].w > 0.) for (int i = 0; i < 3; ++i) {
        vec3 way = toEye - beams[i].xyz;
        way.z -= way.y * .3;  // their lamps hang above the audience
        light *= mix(vec3(1.), hues[i], flushed * flushed * exp2(-dot(way.xz, way.xz) * beams[i].w));
    }
    return light;
}
vec3 gloss = vec3(1.);   // what colour gleams
vec4 Lit(vec4 base, vec3 shadow) {
    vec3 n = normalize(gl_FrontFacing ? normal : -normal), view = normalize(toEye);
    float lit = smoothstep(.05, 1.05, dot(n, sun) * .5 + .5);
    float edge = 1. - max(dot(n, view), 0.);
    float shine = pow(max(dot(n, normalize(sun + view)), 0.), satin ? 9. : 30.) * _Shine;
    vec3 light = mix(shadow * ambient, sunlight, lit);
    float below = .5 - .5 * n.y;
    light *= mix(vec3(1.), bounce, flushed * below * below);
    vec3 glow = _RimColor.rgb * (_RimColor.a * edge * edge * edge * lit * (.35 + .35 * n.y));
    vec3 gleam = satin ? base.rgb * (2.4 - 2.2 * base.rgb) + .1 : vec3(base.a);  // white satin is bright enough
    vec3 seen = base.rgb * (light + glow) + glow * .2 * base.a + shine * sunlight * gleam * gloss;
    // A second lamp hangs opposite the sun, above and behind: a soft edge of light on hair, shoulders and arms, none from below.
    // What is bright already takes little of it, or thin arms and fingers would have a white outline.
    float behind = smoothstep(.05, .75, dot(n, vec3(-sun.x, sun.y, -sun.z))) * smoothstep(.36, 1., edge);
    seen += mix(rimlight.rgb, vec3(1.), .25) * (base.rgb + .12 * base.a) * max(base.a - seen, 0.) * (_RimColor.a * 2.2 * rimlight.a * behind);
    return vec4(seen * Spotlit(), base.a);
}
)";
    text += look.functions;
    return text + fmt::format(R"(
vec4 Paint() {{ {} }}
void main() {{
    color = Paint();
    color.a *= 1. - addition;
    if (evening.x > 0.) {{  // no tint: what is pink gets a deeper pink, and towards the edges there is less light
        vec2 aside = gl_FragCoord.xy * evening.yz * 2. - 1.;
        color.rgb *= mix(vec3(1.), min(color.rgb / max(color.a, .01), 1.), evening.x);
        color.rgb *= 1. - .32 * evening.x * smoothstep(.1, 1.7, dot(aside, aside));
    }}
    color.rgb = min(color.rgb, 1.) * (1. - veil.a) + veil.rgb * max(color.a, opaque);
}}
)",
                              look.paint);
}

}  // namespace engine
