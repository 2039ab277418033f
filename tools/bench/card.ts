// Replaces the page's access to the graphics card and counts what is drawn and stored there. Nothing is really drawn,
// since a headless browser would draw by the same processor that runs the scripts.

interface Card {
  /** The counted calls and triangles. Set them to 0 before you measure. */
  drawCalls: number;
  triangles: number;
  /** Bytes that are held in buffers, textures and targets. */
  bytes: number;
}

declare global {
  /** Exists in pages whose first script was `watchCard`. */
  var __card: Card;
}

/** Runs in the page, before the page's own scripts. */
export function watchCard(): void {
  const card: Card = { drawCalls: 0, triangles: 0, bytes: 0 };
  globalThis.__card = card;
  const gl = WebGL2RenderingContext.prototype;
  const calls = gl as unknown as Record<string, (this: WebGL2RenderingContext, ...args: number[]) => void>;

  const countDrawing = (name: string, count: (...args: number[]) => number) => {
    calls[name] = (...args) => {
      card.drawCalls++;
      if (args[0] === gl.TRIANGLES) card.triangles += count(...args) / 3;
    };
  };
  countDrawing("drawArrays", (_mode, _first, corners) => corners);
  countDrawing("drawElements", (_mode, corners) => corners);
  countDrawing("drawArraysInstanced", (_mode, _first, corners, copies) => corners * copies);
  countDrawing("drawElementsInstanced", (_mode, corners, _type, _offset, copies) => corners * copies);

  const sizes = new WeakMap<object, number>();
  const keep = (thing: object | null, bytes: number) => {
    if (!thing) return;
    card.bytes += bytes - (sizes.get(thing) ?? 0);
    sizes.set(thing, bytes);
  };
  /** Counts the bytes that a call creates. `measure` returns 0 for calls that create nothing. */
  const countKeeping = (name: string, binding: number, measure: (...args: number[]) => number) => {
    const make = calls[name];
    calls[name] = function (...args) {
      const bytes = measure(...args);
      const bound = args[0] === gl.ELEMENT_ARRAY_BUFFER ? gl.ELEMENT_ARRAY_BUFFER_BINDING : binding;
      if (bytes > 0) keep(this.getParameter(bound), bytes);
      make.apply(this, args);
    };
  };
  const picture = (format: number, width: number, height: number) => {
    const wide: Record<number, number> = { [gl.RGBA16F]: 8, [gl.RGBA32F]: 16 };
    return width * height * (wide[format] ?? 4);
  };
  countKeeping("bufferData", gl.ARRAY_BUFFER_BINDING, (_target, data) =>
    typeof data === "number" ? data : (data as unknown as ArrayBufferView).byteLength,
  );
  // The smaller copies of a picture need a third more room.
  countKeeping("texStorage2D", gl.TEXTURE_BINDING_2D, (_target, copies, format, width, height) =>
    Math.round(picture(format, width, height) * (copies > 1 ? 4 / 3 : 1)),
  );
  countKeeping("texImage2D", gl.TEXTURE_BINDING_2D, (_target, copy, format, width, height, ...more) =>
    copy === 0 && more.length > 1 ? picture(format, width, height) : 0,
  );
  countKeeping("renderbufferStorage", gl.RENDERBUFFER_BINDING, (_target, format, width, height) =>
    picture(format, width, height),
  );
  countKeeping(
    "renderbufferStorageMultisample",
    gl.RENDERBUFFER_BINDING,
    (_target, samples, ...size) => Math.max(1, samples) * picture(...(size as [number, number, number])),
  );
  for (const name of ["deleteBuffer", "deleteTexture", "deleteRenderbuffer"]) {
    const free = calls[name];
    calls[name] = function (...args) {
      keep(args[0] as unknown as object | null, 0);
      free.apply(this, args);
    };
  }
}
