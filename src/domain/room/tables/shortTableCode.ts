/** So much fits into a drawn table. */
const LONGEST = 12;

/** A long name keeps its end, by which people tell "Terraza del fondo 1" from "Terraza del fondo 2". */
export function shortTableCode(code: string) {
  if (code.length <= LONGEST) return code;
  const end = (code.split(' ').at(-1) ?? '').slice(-LONGEST / 2);
  return `${code.slice(0, LONGEST - end.length - 1).trimEnd()}… ${end}`;
}
