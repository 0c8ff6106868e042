/** Opens the cash drawer, which is plugged into the printer: a pulse of 50 ms. */
export const encodeDrawerKick = () => Uint8Array.of(0x1b, 0x70, 0, 25, 250);
