// How large the overlay is drawn in a window.

interface OverlayZoom {
  z: number;
  /** True in a low, wide window, as on a phone held sideways. */
  compact: boolean;
}

export function overlayZoom(width: number, height: number, touch: boolean): OverlayZoom {
  const compact = height < 560 && width >= height;
  if (compact) return { compact, z: Math.max(0.5, Math.min(height / 600, width / 1100)) };
  if (width < 700) return { compact, z: Math.max(0.5, Math.min(1, width / 640)) };
  const z = Math.min(2.4, Math.max(0.6, Math.min(height / 860, width / 1280)));
  return { compact, z: touch ? Math.max(z, Math.min(1.15, height / 700, width / 900)) : z };
}
