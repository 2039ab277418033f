// Draws a line round a flat figure: on each clear pixel of its picture that touches a painted one.
import { Color, type ColorRepresentation, type IUniform, type MeshBasicMaterial, Vector2 } from "three";

export interface OutlineUniforms {
  readonly uOutline: IUniform<Color>;
  /** Size of one pixel as a share of the picture. */
  readonly uTexel: IUniform<Vector2>;
  readonly uOn: IUniform<number>;
  /** Set it to 0 for a figure that has no line below it. */
  readonly uBelow: IUniform<number>;
}

const SAMPLE = /* glsl */ `
  vec4 sampledDiffuseColor = texture2D(map, vMapUv);
  if (uOn > 0.5 && sampledDiffuseColor.a < 0.5) {
    float beside = max(
      max(texture2D(map, vMapUv + vec2(uTexel.x, 0.0)).a, texture2D(map, vMapUv - vec2(uTexel.x, 0.0)).a),
      max(uBelow * texture2D(map, vMapUv + vec2(0.0, uTexel.y)).a, texture2D(map, vMapUv - vec2(0.0, uTexel.y)).a)
    );
    // The material's colour would tint the line too, so the line is divided by it.
    if (beside > 0.5) sampledDiffuseColor = vec4(uOutline / max(diffuse, vec3(0.001)), 1.0);
  }
  diffuseColor *= sampledDiffuseColor;
`;

/** Adds the line to a material. `size` is the whole picture's, in pixels. `isOn` is asked at each drawing. */
export function addSpriteOutline(
  material: MeshBasicMaterial,
  colour: ColorRepresentation,
  [width, height]: readonly [number, number],
  isOn: () => boolean,
): OutlineUniforms {
  const uniforms: OutlineUniforms = {
    uOutline: { value: new Color(colour) },
    uTexel: { value: new Vector2(1 / width, 1 / height) },
    uOn: {
      get value() {
        return isOn() ? 1 : 0;
      },
    },
    uBelow: { value: 1 },
  };
  material.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, uniforms);
    shader.fragmentShader = shader.fragmentShader
      .replace(
        "#include <common>",
        "#include <common>\nuniform vec3 uOutline;\nuniform vec2 uTexel;\nuniform float uOn;\nuniform float uBelow;",
      )
      .replace("#include <map_fragment>", SAMPLE);
  };
  // All such materials share one compiled program.
  material.customProgramCacheKey = () => "piece-outline";
  return uniforms;
}
