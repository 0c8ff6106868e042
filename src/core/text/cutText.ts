/** Fits a text into a line that can't grow. */
export function cutText(text: string, maxLength: number): string {
  const whole = text.trim();
  return whole.length <= maxLength ? whole : `${whole.slice(0, maxLength - 1).trimEnd()}…`;
}
