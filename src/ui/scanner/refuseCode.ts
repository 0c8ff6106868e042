import { hapticError } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';

/** Tells whoever has scanned something that nobody here can take it. */
export function refuseCode() {
  addToast({
    title: 'No se leyó el código',
    description: 'Terminá o cerrá lo que está abierto y volvé a escanear.',
    color: 'warning',
    dedupeKey: 'refused-code',
  });
  hapticError();
}
