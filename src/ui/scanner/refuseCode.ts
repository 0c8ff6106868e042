import { hapticError } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';

/** Tells whoever has scanned something that nobody here can take it: until they have seen it, or it leaves unpaid. */
export function refuseCode() {
  addToast({
    title: 'No se leyó el código',
    description: 'Terminá o cerrá lo que está abierto y volvé a escanear.',
    color: 'warning',
    timeout: 0,
    dedupeKey: 'refused-code',
  });
  hapticError();
}
