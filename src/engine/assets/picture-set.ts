// The pictures of one folder by their own short names, which may be the same as those of other pictures. Each is
// decoded when it is first needed.
import type { Texture } from "three";
import { warnOnce } from "../core/warn-once";
import { type AssetFiles, decodeImage, registerAssets } from "./asset-files";
import { pixelTexture } from "./pixel-texture";

interface Entry {
  readonly loading: Promise<HTMLImageElement | null>;
  image: HTMLImageElement | null;
  texture?: Texture;
}

export class PictureSet {
  private readonly urls: Readonly<Record<string, string>>;
  private readonly entries = new Map<string, Entry>();

  /** `files` is an import.meta.glob of addresses. A missing picture shows `fallback` instead. */
  constructor(
    files: AssetFiles,
    private readonly fallback?: string,
  ) {
    this.urls = registerAssets([files]);
  }

  get keys(): readonly string[] {
    return Object.keys(this.urls);
  }

  has(key: string): boolean {
    return key in this.urls;
  }

  /** Gives the address for markup and style sheets, or an empty text if there is neither the picture nor a
   * fallback. */
  url(key: string): string {
    return this.urls[this.known(key)] ?? "";
  }

  /** Gives null until the picture is decoded. The first call starts that. */
  image(key: string): HTMLImageElement | null {
    return this.entry(key).image;
  }

  /** Settles when the picture is decoded. Gives null if it can't be. */
  load(key: string): Promise<HTMLImageElement | null> {
    return this.entry(key).loading;
  }

  /** Gives a crisp texture that all callers share. It is empty until the picture is decoded, so wait for `load`
   * before you clone it. */
  texture(key: string): Texture {
    const entry = this.entry(key);
    if (!entry.texture) {
      const texture = pixelTexture();
      entry.texture = texture;
      void entry.loading.then((image) => {
        if (!image) return;
        texture.image = image;
        texture.needsUpdate = true;
      });
    }
    return entry.texture;
  }

  private known(key: string): string {
    if (this.has(key)) return key;
    warnOnce(`[art] chave inexistente: ${key}`);
    return this.fallback ?? key;
  }

  private entry(asked: string): Entry {
    const key = this.known(asked);
    let entry = this.entries.get(key);
    if (!entry) {
      const url = this.urls[key];
      const made: Entry = { loading: url ? decodeImage(url) : Promise.resolve(null), image: null };
      void made.loading.then((image) => {
        made.image = image;
        if (url && !image) warnOnce(`[art] falhou ${key}`);
      });
      this.entries.set(key, made);
      entry = made;
    }
    return entry;
  }
}
