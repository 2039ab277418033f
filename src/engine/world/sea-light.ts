// How water changes what lies in it. The waves bundle sunlight into a moving net on the floor, and the farther light
// comes, the less red is left of it. Sand has ripples, rocks have layers, and what hides the swimmer fades.
import type { Material } from "three";
import { CUTAWAY_UNIFORMS } from "./cutaway";
import { BAND_ENDS } from "./scene3d-terrain";

const PLACE = "varying vec3 vSeaPlace;";

/** The bands of sand run into each other over some blocks. Their colours lie side by side in the palette, with the
 * palest on the left. */
const SAND = /* glsl */ `
  float sandHigh = (vSeaPlace.y / sandReach + 1.0) / 3.0;
  float sandCell = 3.5${BAND_ENDS.map((end) => ` - smoothstep(${end} - 0.08, ${end} + 0.08, sandHigh)`).join("")};
  float sandLeft = floor(sandCell - 0.5) + 0.5;
  vec3 paler = texture2D(map, vec2(sandLeft / 8.0, vMapUv.y)).rgb;
  vec3 darker = texture2D(map, vec2((sandLeft + 1.0) / 8.0, vMapUv.y)).rgb;
  diffuseColor.rgb *= mix(paler, darker, sandCell - sandLeft);
`;

/** The pattern lies on a grid in the world, so that it looks like drawn pixels. It only shows on what faces up. */
const SEA_LIGHT = /* glsl */ `
  vec3 seaAcross = dFdx(vSeaPlace);
  vec3 seaAlong = dFdy(vSeaPlace);
  float seaUp = smoothstep(0.4, 0.9, abs(normalize(cross(seaAcross, seaAlong)).y));
  float seaNear = 1.0 - smoothstep(0.05, 0.16, max(length(seaAcross.xz), length(seaAlong.xz)));
  vec2 sand = floor(vSeaPlace.xz * 16.0) / 16.0;

  float bank = sin(0.31 * sand.x + 1.3 * sin(0.23 * sand.y)) * sin(0.37 * sand.y + 0.9 * sin(0.29 * sand.x));
  float ripple = sin(8.0 * sand.x + 2.0 * sand.y + 1.8 * sin(0.7 * sand.y) + 0.9 * sin(1.9 * sand.y + 0.6 * sand.x));
  float grain = fract(sin(dot(sand, vec2(41.3, 289.1))) * 9173.7);
  float shade = 0.1 * step(0.1, bank) + seaNear * (0.14 * step(0.6 - 0.5 * bank, ripple) + 0.16 * step(0.985, grain));

  vec2 wave = sand + 0.4 * sin(1.3 * sand.yx + vec2(0.7, -0.5) * seaTime);
  float net = 0.0;
  for (int i = 0; i < 3; i++) {
    float turn = 0.4 + 1.05 * float(i);
    vec2 way = vec2(cos(turn), sin(turn));
    float line = 1.8 * dot(wave, way) + 0.9 * sin(1.4 * dot(wave, vec2(-way.y, way.x)) + (0.5 + 0.2 * float(i)) * seaTime);
    net += pow(1.0 - abs(sin(line)), 5.0);
  }
  // Close before the camera the lines would be broad slabs.
  float seaDistance = distance(vSeaPlace, cameraPosition);
  float faint = isOrthographic ? 1.0 : mix(0.3, 1.0, smoothstep(4.5, 8.0, seaDistance));
  float shine = faint * (0.22 * step(0.45, net) + 0.3 * step(0.95, net));
  diffuseColor.rgb *= 1.0 + seaUp * (shine * vec3(0.8, 1.1, 1.4) - shade);
  float seaFar = isOrthographic ? 0.0 : max(seaDistance - 7.0, 0.0);
  diffuseColor.rgb *= exp(-seaFar * vec3(0.14, 0.03, 0.0));
`;

/** Layers and pits of stone. */
const STONE = /* glsl */ `
  vec3 stone = floor(vSeaPlace * 12.0 + 0.01) / 12.0;
  float layer = sin(7.0 * stone.y + 1.6 * sin(1.7 * stone.x) + 1.3 * sin(2.1 * stone.z));
  float pit = fract(sin(dot(stone, vec3(41.3, 113.7, 289.1))) * 9173.7);
  diffuseColor.rgb *= 1.0 + 0.2 * step(0.55, layer) - 0.2 * step(layer, -0.5) - 0.22 * step(0.9, pit);
`;

/** Removes in a dotted pattern what stands close before the camera, or between it and the swimmer. The cutaway's centre,
 * which this reads, lies a little above the swimmer. */
const CLEAR_SIGHT = /* glsl */ `
  #include <clipping_planes_fragment>
  vec3 seaSight = seaSwimmer - vec3(0.0, 0.9, 0.0) - cameraPosition;
  vec3 seaOff = vSeaPlace - cameraPosition;
  float seaReach = length(seaSight);
  float seaAhead = dot(seaOff, seaSight) / seaReach;
  float seaAside = length(cross(seaOff, seaSight)) / max(seaAhead, 0.01);
  float seaGone = seaAhead < seaReach - 0.6 ? 1.0 - smoothstep(1.0, 1.8, seaAside) : 0.0;
  seaGone = max(seaGone, 1.0 - smoothstep(1.5, 3.5, length(seaOff)));
  ivec2 seaCell = ivec2(gl_FragCoord.xy) & 3;
  int seaDot = (seaCell.x & 1) * 8 + (seaCell.y & 1) * 4 + (seaCell.x >> 1) * 2 + (seaCell.y >> 1);
  if (!isOrthographic && float(seaDot) / 16.0 < seaGone) discard;
`;

/** Makes a material look as it does under water. The floor always stays whole, while props may fade. `sandReach` tells
 * how far up and down the floor's sand changes its colour. */
export function applySeaLight(material: Material, part: "floor" | "props", sandReach: number): void {
  const time = { value: 0 };
  material.onBeforeCompile = (shader) => {
    shader.uniforms.seaTime = time;
    shader.uniforms.sandReach = { value: sandReach };
    shader.vertexShader = shader.vertexShader
      .replace("#include <common>", `#include <common>\n${PLACE}`)
      .replace(
        "#include <project_vertex>",
        "#include <project_vertex>\nvSeaPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;",
      );
    shader.fragmentShader = shader.fragmentShader
      .replace(
        "#include <common>",
        `#include <common>\n${PLACE}\nuniform float seaTime;\nuniform float sandReach;\nuniform vec3 seaSwimmer;`,
      )
      .replace(
        "#include <map_fragment>",
        part === "props" ? `#include <map_fragment>${SEA_LIGHT}${STONE}` : SAND + SEA_LIGHT,
      );
    if (part === "floor") return;
    shader.uniforms.seaSwimmer = CUTAWAY_UNIFORMS.center;
    shader.fragmentShader = shader.fragmentShader.replace("#include <clipping_planes_fragment>", CLEAR_SIGHT);
  };
  material.customProgramCacheKey = () => `sea-light-${part}`;
  material.onBeforeRender = () => {
    time.value = performance.now() / 1000;
  };
}
