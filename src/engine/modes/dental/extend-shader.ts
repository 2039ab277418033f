// Changes a material's shader after whatever has changed it before.
import type { Material, WebGLProgramParametersWithUniforms } from "three";

/** `key` names the change. Materials that were changed in the same ways share one program. */
export function extendShader<M extends Material>(
  material: M,
  key: string,
  change: (shader: WebGLProgramParametersWithUniforms) => void,
): M {
  const before = material.onBeforeCompile;
  const earlier = Object.hasOwn(material, "customProgramCacheKey") ? material.customProgramCacheKey() : "";
  material.onBeforeCompile = (shader, renderer) => {
    before.call(material, shader, renderer);
    change(shader);
  };
  material.customProgramCacheKey = () => `${earlier}|${key}`;
  return material;
}
