// Where the canvas lies in the window. Asking the page makes it compute its layout, so this happens only now and then,
// and at once when the picture has got a new size, as after a phone was turned.

const MEASURE_EVERY = 0.5;

export class CanvasBox {
  left = 0;
  top = 0;
  width = 1;
  height = 1;
  private wait = 0;
  private columns = -1;
  private rows = -1;

  constructor(private readonly canvas: HTMLCanvasElement) {}

  /** Has to run in every frame. Answers whether it has measured. */
  update(dt: number): boolean {
    const { canvas } = this;
    this.wait -= dt;
    if (this.wait > 0 && canvas.width === this.columns && canvas.height === this.rows) return false;
    this.wait = MEASURE_EVERY;
    this.columns = canvas.width;
    this.rows = canvas.height;
    const box = canvas.getBoundingClientRect();
    this.left = box.left;
    this.top = box.top;
    this.width = box.width || 1;
    this.height = box.height || 1;
    return true;
  }
}
