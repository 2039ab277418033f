// Tells whether the page runs inside the native app. The app adds its bridge to the window before the page's scripts
// run.

interface BridgedWindow {
  androidBridge?: unknown;
  webkit?: { messageHandlers?: { bridge?: unknown } };
}

export function inNativeApp(): boolean {
  const { androidBridge, webkit } = globalThis as BridgedWindow;
  return Boolean(androidBridge ?? webkit?.messageHandlers?.bridge);
}
