// The validator ships without types; these are the parts that the model test reads.
declare module "gltf-validator" {
  interface Report {
    issues: { messages: { code: string; message: string }[] };
    info: { drawCallCount: number; totalTriangleCount: number };
  }
  export function validateBytes(bytes: Uint8Array): Promise<Report>;
}
