// Sunlight that the waves bundle into a moving net on the sea floor, and ripples and grains of sand below it.
import type { Material } from "three";

const PLACE = "varying vec3 vSeaPlace;";

/** The pattern lies on a grid in the world, so that it looks like drawn pixels. It only shows on what faces up. */
const SEA_LIGHT = /* glsl */ `
  #include <map_fragment>
  vec3 seaAcross = dFdx(vSeaPlace);
  vec3 seaAlong = dFdy(vSeaPlace);
  float seaUp = smoothstep(0.4, 0.9, abs(normalize(cross(seaAcross, seaAlong)).y));
  float seaNear = 1.0 - smoothstep(0.05, 0.16, max(length(seaAcross.xz), length(seaAlong.xz)));
  vec2 sand = floor(vSeaPlace.xz * 16.0) / 16.0;

  float bank = sin(0.31 * sand.x + 1.3 * sin(0.23 * sand.y)) * sin(0.37 * sand.y + 0.9 * sin(0.29 * sand.x));
  float ripple = sin(5.0 * sand.y + 1.8 * sin(0.7 * sand.x) + 0.7 * sin(1.9 * sand.x + 0.6 * sand.y));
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
  float shine = 0.22 * step(0.45, net) + 0.3 * step(0.95, net);
  diffuseColor.rgb *= 1.0 + seaUp * (shine * vec3(0.8, 1.1, 1.4) - shade);
`;

export function applySeaLight(material: Material): void {
  const time = { value: 0 };
  material.onBeforeCompile = (shader) => {
    shader.uniforms.seaTime = time;
    shader.vertexShader = shader.vertexShader
      .replace("#include <common>", `#include <common>\n${PLACE}`)
      .replace(
        "#include <project_vertex>",
        "#include <project_vertex>\nvSeaPlace = (modelMatrix * vec4(transformed, 1.0)).xyz;",
      );
    shader.fragmentShader = shader.fragmentShader
      .replace("#include <common>", `#include <common>\n${PLACE}\nuniform float seaTime;`)
      .replace("#include <map_fragment>", SEA_LIGHT);
  };
  material.customProgramCacheKey = () => "sea-light";
  material.onBeforeRender = () => {
    time.value = performance.now() / 1000;
  };
}
