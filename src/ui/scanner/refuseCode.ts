import { hapticError } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';

/** Answers whether it sees to the code. */
type Hear = (code: string) => boolean;

let counter: Hear | null = null;

/** For where goods are scanned: they would leave unpaid if people heard of it only in passing. */
export function onRefusedCode(hear: Hear) {
  counter = hear;
  return () => {
    if (counter === hear) counter = null;
  };
}

/** Tells whoever has scanned something that nobody here can take it. */
export function refuseCode(code: string) {
  if (counter?.(code)) return;
  addToast({
    title: 'No se leyó el código',
    description:
      'Acá no va un código: tocá el campo para códigos, o terminá con lo que está abierto, y volvé a escanear.',
    color: 'warning',
    dedupeKey: 'refused-code',
  });
  hapticError();
}
