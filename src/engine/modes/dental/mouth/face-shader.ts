// What the skin's and the lips' materials draw beyond their colour: a clean edge at the mouth, a nose, soft borders.
import { Color, type Material, type Vector3, type Vector4 } from "three";
import { extendShader } from "../extend-shader";
import { HAIR_TOP, LOCKS } from "./hair-shader";

/** How far a drawn head reaches above and below its middle. The chin sinks with the jaw. */
export const HEAD = { middle: 2, crown: 7.6, chin: 6.3, jaw: 4.2 } as const;

/** Where a drawn patient's left eye lies. The other one mirrors it. */
export const EYES = { x: 1.7, y: 3.25, z: 0.28 } as const;

/** The colour of the lines in a drawn face. */
const INK = "vec3(0.03, 0.005, 0.01)";

/** How wide the line round drawn lips is. */
const LIP_LINE = "0.06";

/** What a drawn skin's colour is multiplied by in the shade. */
const SHADE = "vec3(0.93, 0.76, 0.72)";

/** Gives 0 in the middle of a drawn head, and 1 at its outline. */
const HEAD_EDGE = /* glsl */ `
  float headEdge(vec2 at) {
    return length(at / vec2(faceForm.x, at.y < 0.0
      ? ${HEAD.chin.toFixed(1)} + ${HEAD.jaw.toFixed(1)} * mouthGap.y : ${HEAD.crown.toFixed(1)}));
  }
`;

/** Cuts the skin along the lips' edge to the pixel, since its triangles are coarser. `mouthGap` is half the mouth's
 * width, its opening, the smile, and how far the upper lip rises. */
const GAP = /* glsl */ `
  float gapEnd = mouthGap.x - 0.17 * smoothstep(0.1, 0.0, mouthGap.y);
  float gapW = 1.0 - vFaceAt.x * vFaceAt.x / (gapEnd * gapEnd);
  float gapK = 0.06 * smoothstep(0.3, 0.1, gapW) * smoothstep(0.0, 0.1, gapW);
  float gapAt = vFaceAt.y - mouthGap.z * (1.0 - gapW);
  float gapTop = 0.06 + gapK + mouthGap.w * pow(max(gapW, 0.0), 0.65);
  float gapFoot = -0.02 - gapK - 4.35 * mouthGap.y * pow(max(gapW, 0.0), 0.78);
  if (gapW > 0.0 && gapAt < gapTop && gapAt > gapFoot) discard;
`;

const CHEEKS = /* glsl */ `
  {
    vec2 cheek = (vec2(abs(vFaceAt.x), vFaceAt.y) - vec2(4.7, 1.7)) / vec2(1.7, 1.5);
    diffuseColor.rgb *= mix(vec3(1.0), vec3(1.0, 0.66, 0.64), 0.6 * exp(-dot(cheek, cheek)));
  }
`;

/** Behind the skin lies the inner side of the cheeks. */
const INSIDE = "if (!gl_FrontFacing) diffuseColor.rgb = vec3(0.42, 0.07, 0.09);";

/** Colours the skin in an open mouth's corners as the cheeks' inner side, since it shows there between the lips. */
const CORNERS = /* glsl */ `
  {
    vec2 corner = vec2(abs(vFaceAt.x) - mouthGap.x, vFaceAt.y - 0.02 - mouthGap.z) / vec2(0.025, 0.06);
    if (mouthGap.y > 0.1 && length(corner) < 1.0) diffuseColor.rgb = vec3(0.42, 0.07, 0.09);
  }
`;

/** Draws nostrils and wings, without which the smooth bump would look like a bruise from the front. */
const NOSE = /* glsl */ `
  {
    vec2 q = vec2(abs(vFaceAt.x), vFaceAt.y);
    float nostril = length((q - vec2(0.34, 4.2)) * mat2(0.94, 0.34, -0.34, 0.94) / vec2(0.185, 0.1));
    float ring = length((q - vec2(0.6, 4.62)) / vec2(0.42, 0.5));
    float wing = smoothstep(0.2, 0.0, abs(ring - 1.0)) * smoothstep(0.6, 0.95, q.x) * smoothstep(5.2, 4.5, q.y);
    diffuseColor.rgb *= mix(vec3(1.0), vec3(0.3, 0.12, 0.11), smoothstep(1.35, 0.7, nostril));
    diffuseColor.rgb *= mix(vec3(1.0), vec3(0.84, 0.66, 0.6), wing);
  }
`;
/** Shades a cartoon's head in clear steps: the side that lies away from the light, and what lies below the nose and the
 * lips. Draws red cheeks and freckles. */
const DRAWN_SKIN = /* glsl */ `
  {
    float dark = smoothstep(0.85, 0.87, headEdge(vFaceAt - vec2(-0.55, 2.5)));
    vec2 lip = (vFaceAt - vec2(0.1, -0.95 - 4.35 * mouthGap.y)) / vec2(1.35, 0.34);
    dark = max(dark, smoothstep(1.04, 0.98, length(lip)));
    diffuseColor.rgb *= mix(vec3(1.0), ${SHADE}, dark);
    vec2 cheek = (vec2(abs(vFaceAt.x), vFaceAt.y) - vec2(3.5, 1.95)) / vec2(0.92, 0.62);
    diffuseColor.rgb *= mix(vec3(1.0), vec3(1.0, 0.7, 0.66), (0.75 - 0.4 * dark) * smoothstep(1.04, 0.98, length(cheek)));
    vec2 spot = vec2(abs(vFaceAt.x) - 3.5, vFaceAt.y - 2.05);
    float freckle = min(min(length(spot), length(spot - vec2(0.55, 0.12))), min(length(spot - vec2(-0.55, 0.08)),
      min(length(spot - vec2(0.28, -0.4)), length(spot - vec2(-0.28, -0.38)))));
    diffuseColor.rgb *= mix(vec3(1.0), vec3(0.74, 0.42, 0.3), faceMarks.x * smoothstep(0.12, 0.09, freckle));
    // The line of open lips goes on behind them, where single pixels of skin would else shine through.
    vec2 corner = (vec2(abs(vFaceAt.x) - mouthGap.x, vFaceAt.y - 0.02 - mouthGap.z)) / vec2(0.06, 0.14);
    float behind = step(0.0, gapW) * step(gapFoot - 0.06, gapAt) * step(gapAt, gapTop + 0.06);
    diffuseColor.rgb = mix(diffuseColor.rgb, ${INK}, step(0.1, mouthGap.y) * max(behind, step(length(corner), 1.0)));
  }
`;
/** Draws a moustache that lies on the upper lip, however wide the mouth is open. */
const MOUSTACHE = /* glsl */ `
  float aside = abs(vFaceAt.x) / 3.3;
  if (faceForm.w > 0.0 && aside < 1.0) {
    float arch = 1.0 - aside * aside;
    float foot = 0.42 + mouthGap.z * (1.0 - arch) + mouthGap.w * pow(arch, 0.65);
    float high = mix(1.35, 0.4, mouthGap.y) * pow(arch, 0.6) * mix(0.72, 1.0, smoothstep(0.0, 0.16, aside));
    float inside = min(vFaceAt.y - foot, foot + high - vFaceAt.y);
    float strand = step(0.5, fract(2.2 * vFaceAt.x + 0.5 * sign(vFaceAt.x) * vFaceAt.y));
    diffuseColor.rgb = mix(diffuseColor.rgb, ${INK}, smoothstep(-0.09, -0.05, inside));
    diffuseColor.rgb = mix(diffuseColor.rgb, faceHair * mix(0.82, 1.0, strand), smoothstep(0.0, 0.04, inside));
  }
`;
/** How far a wide open mouth pushes the nose up. Eyes and hair rise further, so that the nose stays below them. */
const NOSE_PUSH = "0.3 * smoothstep(0.6, 0.85, mouthGap.y)";
const EYES_PUSH = `2.6 * ${NOSE_PUSH}`;

/** How high a point of a drawn head is above the fringe, which hangs lower at both sides. */
const OVER_FRINGE = `(vFaceAt.y - faceForm.y - ${EYES_PUSH} + 0.06 * vFaceAt.x * vFaceAt.x)`;

/** A cartoon's nose is only its lower edge and two dots, with shade on the side that lies away from the light. */
const DRAWN_NOSE = /* glsl */ `
  {
    vec2 q = vec2(abs(vFaceAt.x), vFaceAt.y - 2.45 - ${NOSE_PUSH}) / vec2(faceForm.z, 0.5 + 0.5 * faceForm.z);
    float ring = length(q / vec2(0.6, 0.5));
    vec2 aside = vec2(q.x * sign(vFaceAt.x) - 0.15, q.y + 0.1);
    float shade = smoothstep(1.04, 0.98, length(aside / vec2(0.62, 0.54))) * smoothstep(0.98, 1.02, ring);
    diffuseColor.rgb *= mix(vec3(1.0), ${SHADE}, shade);
    float tip = abs(ring - 1.0);
    float edge = smoothstep(0.11, 0.05, tip) * smoothstep(0.0, -0.2, q.y);
    float nostril = smoothstep(1.1, 0.9, length((q - vec2(0.25, -0.2)) / vec2(0.11, 0.07)));
    diffuseColor.rgb *= mix(vec3(1.0), vec3(0.62, 0.3, 0.28), max(edge, nostril));
  }
`;
/** Finds where the viewer's line to a point of the skin crosses an upright plane through the eyes. What is drawn on that
 * plane keeps its form: on the skin, which falls back to all sides, eyes would lean outwards. */
const FLAT = /* glsl */ `
  vec3 seenFrom = (inverse(modelMatrix) * vec4(cameraPosition, 1.0)).xyz;
  vFlatAt = mix(seenFrom.xy, position.xy, (seenFrom.z - ${EYES.z}) / (seenFrom.z - position.z));
`;
/** Draws the eyes, brows and hair of a cartoon. `faceLook` says where the eyes look and how far the lids are down,
 * `faceForm` the head's half width, the height of the fringe, the nose's size and whether there is a moustache, and
 * `faceMarks` how much there is of freckles, glasses, wrinkles and brows. */
const DRAWN_EYES = /* glsl */ `
  if (vFaceAt.y > 1.7 || abs(vFaceAt.x) > 5.0) {
    float side = vFaceAt.x < 0.0 ? -1.0 : 1.0;
    vec2 q = vec2(vFlatAt.x - side * ${EYES.x}, vFlatAt.y - ${EYES.y} - ${EYES_PUSH}) / 0.84;
    vec3 line = ${INK};
    float folds = min(abs(vFaceAt.y - 7.5 + 0.02 * vFaceAt.x * vFaceAt.x), abs(vFaceAt.y - 8.2 + 0.02 * vFaceAt.x * vFaceAt.x));
    folds = max(smoothstep(0.09, 0.04, folds) * step(abs(vFaceAt.x), 2.6),
      smoothstep(0.09, 0.04, abs(length(q - vec2(0.0, 0.25)) - 1.62)) * step(q.y, -0.95));
    diffuseColor.rgb *= mix(vec3(1.0), vec3(0.66, 0.42, 0.38), faceMarks.z * folds);
    vec2 eye = vec2(0.86, max(0.07, 1.04 * (1.0 - faceLook.z)));
    float ball = length(q / eye);
    vec2 gaze = q - faceLook.xy - vec2(-0.08 * side, 0.0);
    vec3 tone = mix(vec3(1.0), faceEyes, smoothstep(0.66, 0.62, length(gaze / vec2(0.92, 1.05))));
    tone = mix(tone, vec3(0.02, 0.01, 0.03), smoothstep(0.4, 0.36, length(gaze)));
    tone = mix(tone, vec3(1.0), smoothstep(0.23, 0.19, length(gaze - vec2(-0.2, 0.28))));
    tone = mix(tone, vec3(1.0), smoothstep(0.12, 0.08, length(gaze - vec2(0.22, -0.24))));
    float lid = q.y - 0.84 + 0.36 * q.x * q.x;
    tone = mix(tone, line, smoothstep(-0.08, -0.04, lid));
    tone = mix(tone, diffuseColor.rgb * ${SHADE}, smoothstep(0.02, 0.06, lid));
    diffuseColor.rgb = mix(diffuseColor.rgb, line, smoothstep(1.16, 1.1, ball));
    diffuseColor.rgb = mix(diffuseColor.rgb, tone, smoothstep(1.0, 0.95, ball) * step(faceLook.z, 0.8));
    float rim = abs(length(q / vec2(1.0, 0.97)) - 1.38) - 0.09;
    rim = min(rim, max(abs(q.y - 0.2) - 0.08, 1.38 - abs(q.x)));
    diffuseColor.rgb = mix(diffuseColor.rgb, vec3(0.09, 0.03, 0.05), faceMarks.y * smoothstep(0.03, 0.0, rim));
    vec2 lock = lockAt(vHairAt);
    // At the head's outline the locks close up. The gaps between them would be narrower there than their lines.
    float temple = smoothstep(0.64, 0.76, headEdge(vFaceAt - vec2(0.0, ${HEAD.middle.toFixed(1)})));
    float fringe = ${OVER_FRINGE} + mix(lockTip(lock.x), 1.0, temple) - 0.75;
    float pixel = length(dFdx(vViewPosition.xy));
    float slope = length(vec2(dFdx(fringe), dFdy(fringe))) / pixel;
    // On a lock's tip the slopes of both its sides cancel out, and the line would have holes.
    float fringeFar = fringe / max(slope, 0.8);
    vec3 hair = lockTone(lock, faceHair, pixel);
    diffuseColor.rgb *= mix(vec3(1.0), ${SHADE}, smoothstep(-0.5, -0.46, fringe));
    // Slopes are unknown at the edge of the area drawn here, which is far below the fringe.
    float atHair = step(-0.5, fringe);
    diffuseColor.rgb = mix(diffuseColor.rgb, line, smoothstep(-0.1, -0.08, fringeFar) * atHair);
    diffuseColor.rgb = mix(diffuseColor.rgb, hair, smoothstep(-0.015, 0.015, fringeFar) * atHair);
    float brow = abs(q.y - 1.49 - 0.38 * faceMarks.y + 0.52 * q.x * q.x + 0.13 * side * q.x)
      - 0.13 * faceMarks.w * sqrt(max(0.0, 1.0 - 1.25 * q.x * q.x));
    diffuseColor.rgb = mix(diffuseColor.rgb, faceHair * 0.6, smoothstep(0.03, 0.0, brow) * step(abs(q.x), 0.89));
  }
`;
/** Leaves of the head's outline only what lies at its edge. At the hair it is dark hair, since more hair lies behind. */
const HEAD_LINE = /* glsl */ `
  if (headEdge(vFaceAt - vec2(0.0, ${HEAD.middle.toFixed(1)})) < 0.8) discard;
  if (${OVER_FRINGE} > 0.0) diffuseColor.rgb = faceHair * 0.55;
`;
const FEATURES = {
  face: NOSE + CHEEKS + CORNERS + INSIDE,
  cartoon: DRAWN_SKIN + MOUSTACHE + DRAWN_NOSE + INSIDE + DRAWN_EYES,
  outline: HEAD_LINE,
};

/** What the skin's shader must know about a face. */
export interface FaceTraits {
  readonly gap: Vector4;
  readonly look: Vector3;
  readonly hair: Color;
  readonly eyes: Color;
  /** Half the head's width, the height at which the hair begins, the nose's size, and 1 for a moustache. */
  readonly form: Vector4;
  /** 1 for freckles, for glasses and for wrinkles, and the thickness of the brows. */
  readonly marks: Vector4;
}

/** Cuts the skin, or its dark outline, along the lips. */
export function cutAtLips<M extends Material>(
  material: M,
  traits: FaceTraits,
  look: keyof typeof FEATURES,
): M {
  return extendShader(material, `mouth-skin-${look}`, (shader) => {
    shader.uniforms.mouthGap = { value: traits.gap };
    shader.uniforms.faceLook = { value: traits.look };
    shader.uniforms.faceHair = { value: traits.hair };
    shader.uniforms.faceEyes = { value: traits.eyes };
    shader.uniforms.faceForm = { value: traits.form };
    shader.uniforms.faceMarks = { value: traits.marks };
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      `varying vec2 vFaceAt, vFlatAt; varying vec3 vHairAt; void main() {
        vFaceAt = position.xy; vHairAt = position - vec3(${HAIR_TOP.toArray().map((n) => n.toFixed(1))}); ${FLAT}`,
    );
    shader.fragmentShader = shader.fragmentShader.replace(
      "void main() {",
      `uniform vec3 faceLook, faceHair, faceEyes; uniform vec4 mouthGap, faceForm, faceMarks; varying vec2 vFaceAt, vFlatAt; varying vec3 vHairAt; ${HEAD_EDGE} ${LOCKS} void main() { ${GAP}`,
    );
    shader.fragmentShader = shader.fragmentShader.replace(
      "#include <color_fragment>",
      `#include <color_fragment>\n${FEATURES[look]}`,
    );
  });
}

/** Colours the lips. `vLipAt.x` runs from corner to corner, `vLipAt.y` from the outer edge to .25, where the lips
 * meet, and behind that back to 0. `vLipAt.z` goes on to .5. */
function colorLips<M extends Material>(
  material: M,
  key: string,
  color: string,
  tone?: Color,
  gap?: Vector4,
  bend = "",
): M {
  return extendShader(material, key, (shader) => {
    shader.uniforms.lipTone = { value: tone };
    shader.uniforms.mouthGap = { value: gap };
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      "varying vec3 vLipAt; void main() { vLipAt = vec3(uv.x, 0.25 - abs(uv.y - 0.25), uv.y);",
    );
    shader.fragmentShader = shader.fragmentShader
      .replace(
        "void main() {",
        "uniform vec3 lipTone; uniform vec4 mouthGap; varying vec3 vLipAt; void main() {",
      )
      .replace("#include <color_fragment>", `#include <color_fragment>\n${color}`)
      .replace("#include <normal_fragment_maps>", `#include <normal_fragment_maps>\n${bend}`);
  });
}

/** Draws a cartoon's lips in a colour that suits the skin, with a dark line round them and a light. Closed lips grow
 * thin towards their corners, where only the line between them goes on. The skin covers more of an open lower lip. */
export function drawLips<M extends Material>(
  material: M,
  skin: string,
  red: number,
  gap: Vector4,
  upper: boolean,
): M {
  return colorLips(
    material,
    `mouth-lip-drawn-${red}-${upper}`,
    /* glsl */ `
      float lipSide = abs(2.0 * vLipAt.x - 1.0);
      float lipClosed = smoothstep(0.25, 0.0, mouthGap.y);
      float lipRim = 0.05 + mix(0.07, 0.16, lipClosed) * smoothstep(0.25, 0.8, lipSide);
      lipRim += ${upper ? "0.0" : "0.035"} * (1.0 - lipClosed);
      vec3 lip = mix(diffuseColor.rgb, lipTone * mix(vec3(0.86, 0.62, 0.58), vec3(0.82, 0.36, 0.38), ${red.toFixed(2)}), 0.88);
      vec2 shine = (vLipAt.xy - vec2(0.4, 0.12)) / vec2(0.05, 0.015);
      lip = mix(lip, vec3(1.0), ${(0.35 * red).toFixed(2)} * smoothstep(1.1, 0.9, length(shine)));
      lip *= mix(1.0, 0.4, smoothstep(0.205, 0.225, vLipAt.y));
      float lipFar = (vLipAt.y - lipRim) / max(length(vec2(dFdx(vLipAt.y), dFdy(vLipAt.y))), 0.0001);
      float lipLine = ${LIP_LINE} / length(dFdx(vViewPosition.xy));
      lip = mix(${INK}, lip, smoothstep(-0.5, 0.5, lipFar - lipLine));
      float lipIn = max(smoothstep(-0.5, 0.5, lipFar), step(0.25, vLipAt.z) * step(vLipAt.z, 0.4));
      diffuseColor.rgb = mix(lipTone, lip, lipIn);
      // The lines meet at the corners. From the side one sees the inner side of the far one.
      diffuseColor.rgb = mix(diffuseColor.rgb, ${INK}, step(0.935, lipSide) * step(0.1, mouthGap.y));`,
    new Color(skin),
    gap,
    // Beside the lips it is lit as the cheek is.
    `float lipFacing = abs(dot(normal, normalize(vViewPosition)));
    diffuseColor.rgb = mix(diffuseColor.rgb, ${INK}, step(0.17, vLipAt.z) * lipIn * smoothstep(0.62, 0.52, lipFacing));
    normal = normalize(mix((viewMatrix * vec4(0.0, 0.056, 1.0, 0.0)).xyz, normal, lipIn));`,
  );
}

/** Lets the lips fade into the skin. With a hard border they would look painted. */
export function fadeIntoSkin<M extends Material>(material: M, skin: string, gap: Vector4): M {
  const tone = new Color(skin);
  tone.multiply(tone.clone().lerp(new Color("#d98a80"), 0.22));
  return colorLips(
    material,
    "mouth-lip",
    /* glsl */ `
        // The ends lie behind the skin, and an open mouth would show them from within.
        if (mouthGap.y > 0.1 && abs(2.0 * vLipAt.x - 1.0) > 0.95) discard;
        float lipRim = smoothstep(0.12, 0.02, vLipAt.y);
        float lipEnd = smoothstep(0.1, 0.0, min(vLipAt.x, 1.0 - vLipAt.x));
        diffuseColor.rgb = mix(diffuseColor.rgb, lipTone, 0.12 + 0.8 * max(lipRim, lipEnd));`,
    tone,
    gap,
  );
}

/** Moves every point a little outwards, for the dark outline. */
export function pushOut<M extends Material>(material: M, width: number): M {
  return extendShader(material, `mouth-outline-${width}`, (shader) => {
    shader.vertexShader = shader.vertexShader.replace(
      "#include <begin_vertex>",
      `vec3 transformed = position + normal * ${width};`,
    );
  });
}
