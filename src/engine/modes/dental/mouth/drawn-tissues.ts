// What the materials of a cartoon's teeth and crumbs draw beyond their colour, so that each has volume.
import type { Material } from "three";
import { extendShader } from "../extend-shader";

const VARYING = "varying vec2 vToothAt;";
const CHEWING = "varying vec2 vChewing;";
const PASS = `${VARYING} void main() { vToothAt = uv;`;

/** How deep a place lies in the gum, which ends on each tooth in a round arc. It is below 0 outside the gum. */
const GUM = /* glsl */ `
  float toothGum = 0.17 + 0.3 * (1.0 - sqrt(max(0.0, 1.0 - vToothAt.x * vToothAt.x))) - vToothAt.y;
`;

/** Gives a tooth one cool band of shade, towards the gum and on the side that lies away from the light, and a
 * highlight, which dirt covers. The lamps don't count, since they are as bright as a flat white needs. The gum on the
 * tooth has the colour that they give the gum beside it. A back tooth's chewing surface is light, and has a cross of
 * grooves. `vToothAt` runs from -1 to 1 across the tooth, and from 0 at the root to 1 at the biting edge; `vChewing`
 * from -1 to 1 along and across the chewing surface. */
const TOOTH = /* glsl */ `
  float toothLight = dot(normal, normalize((viewMatrix * vec4(-0.5, 0.35, 0.8, 0.0)).xyz))
    - 0.55 * smoothstep(0.5, 0.05, vToothAt.y);
  float toothPixel = max(fwidth(toothLight), 0.01);
  toothLight = smoothstep(0.46 - toothPixel, 0.46 + toothPixel, toothLight);
  outgoingLight = diffuseColor.rgb * mix(vec3(0.74, 0.7, 0.86), vec3(1.0), toothLight);
  float toothShine = length((vToothAt - vec2(-0.42, 0.66)) / vec2(0.2, 0.07));
  toothShine = smoothstep(1.1, 0.9, toothShine) * smoothstep(0.55, 0.65, normal.z)
    * smoothstep(0.25, 0.45, diffuseColor.b);
  outgoingLight = mix(outgoingLight, vec3(1.0), 0.9 * toothLight * toothShine);
  float toothTop = smoothstep(0.8, 0.74, length(vChewing)) * smoothstep(0.7, 0.75, vToothAt.y);
  vec2 fromGroove = abs(vChewing);
  float groove = min(max(fromGroove.x - 0.09, fromGroove.y - 0.5), max(fromGroove.y - 0.07, fromGroove.x - 0.5));
  float groovePixel = max(fwidth(groove), 0.01);
  outgoingLight = mix(outgoingLight, diffuseColor.rgb, toothTop);
  outgoingLight *= mix(vec3(1.0), vec3(0.5, 0.45, 0.66), toothTop * smoothstep(groovePixel, -groovePixel, groove));
  float gumPixel = max(fwidth(toothGum), 0.005);
  outgoingLight = mix(outgoingLight, vec3(0.6, 0.06, 0.13), smoothstep(-gumPixel, gumPixel, toothGum + 0.045));
  outgoingLight = mix(outgoingLight, vec3(1.0, 0.235, 0.356), smoothstep(-gumPixel, gumPixel, toothGum));
`;

export function drawTooth<M extends Material>(material: M): M {
  return extendShader(material, "mouth-tooth-drawn", (shader) => {
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      `attribute vec2 chewing; ${CHEWING} ${PASS} vChewing = chewing;`,
    );
    shader.fragmentShader = shader.fragmentShader
      .replace("void main() {", `${VARYING} ${CHEWING} void main() { ${GUM}`)
      .replace("#include <opaque_fragment>", `${TOOTH}\n#include <opaque_fragment>`);
  });
}

/** Ends a tooth's outline where the gum begins. */
export function endAtGum<M extends Material>(outline: M): M {
  return extendShader(outline, "mouth-tooth-line", (shader) => {
    shader.vertexShader = shader.vertexShader.replace("void main() {", PASS);
    shader.fragmentShader = shader.fragmentShader.replace(
      "void main() {",
      `${VARYING} void main() { ${GUM} if (toothGum > -0.05) discard;`,
    );
  });
}

/** Shades crumbs towards their rim. Half of each lies in the teeth, so only bits of an outline would show. */
export function drawCrumb<M extends Material>(material: M): M {
  return extendShader(material, "mouth-crumb-drawn", (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      "#include <opaque_fragment>",
      "outgoingLight *= mix(vec3(0.65, 0.42, 0.28), vec3(1.0), smoothstep(0.1, 0.75, normal.z));\n#include <opaque_fragment>",
    );
  });
}
