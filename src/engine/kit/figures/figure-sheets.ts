// The sheets of one folder, and single frames of them as textures.
import type { Texture } from "three";
import { PictureSet } from "../../assets/picture-set";
import { pixelTexture } from "../../assets/pixel-texture";
import { warnOnce } from "../../core/warn-once";
import { SHEET_COLUMNS, SHEET_ROWS } from "./sheet-frames";

export class FigureSheets extends PictureSet {
  private readonly measured = new Set<string>();

  override texture(key: string): Texture {
    if (!this.measured.has(key)) {
      this.measured.add(key);
      void this.load(key).then((image) => image && this.measure(key, image));
    }
    return super.texture(key);
  }

  private measure(key: string, { naturalWidth: width, naturalHeight: height }: HTMLImageElement): void {
    if (width % SHEET_COLUMNS === 0 && width / SHEET_COLUMNS === height / SHEET_ROWS) return;
    warnOnce(`[figures] ${key}: ${width} x ${height} pixels are not ${SHEET_COLUMNS} x ${SHEET_ROWS} frames`);
  }
}

/** A texture that shows one cell of a picture, usually a frame of a figure's sheet. However many windows a picture
 * has, the graphics card holds it once. Disposing of a window leaves the picture. */
export class SheetWindow {
  readonly texture = pixelTexture();

  constructor(
    sheet: Texture,
    private readonly columns = SHEET_COLUMNS,
    private readonly rows = SHEET_ROWS,
  ) {
    this.texture.source = sheet.source;
    this.texture.repeat.set(1 / columns, 1 / rows);
  }

  /** Shows another cell. Row 0 is the top one. */
  show(column: number, row: number): void {
    this.texture.offset.set(column / this.columns, (this.rows - 1 - row) / this.rows);
    // The picture is decoded by now, so the renderer may use it. `needsUpdate` would send the picture to the graphics
    // card once more for each window.
    if (this.texture.version === 0 && this.texture.image) this.texture.version = 1;
  }
}
