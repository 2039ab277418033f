// How the board games write clocks and match times.

/** "1:05"; the last ten seconds have tenths, "9.5". */
export function formatClock(seconds: number): string {
  const left = Math.max(0, seconds);
  if (left < 10) return left.toFixed(1);
  return `${Math.floor(left / 60)}:${twoDigits(Math.floor(left % 60))}`;
}

/** "4:07", from an hour on "1:02:05". */
export function formatDuration(seconds: number): string {
  const whole = Math.round(seconds);
  const [hours, minutes, rest] = [Math.floor(whole / 3600), Math.floor(whole / 60) % 60, whole % 60];
  return hours > 0 ? `${hours}:${twoDigits(minutes)}:${twoDigits(rest)}` : `${minutes}:${twoDigits(rest)}`;
}

function twoDigits(count: number): string {
  return String(count).padStart(2, "0");
}
