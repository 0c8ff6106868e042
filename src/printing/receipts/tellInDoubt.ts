import { addToast } from '@/core/notices/addToast';
import { LOOK_FIRST } from '../transport/mayBeOnPaper';

/** Long enough to walk to the printer. */
const LOOK_MS = 30_000;

/** For who has asked for a receipt that broke off: only people can see whether it has to come out elsewhere. */
export const tellInDoubt = (printElsewhere: () => void) =>
  addToast({
    title: 'No se pudo imprimir el comprobante',
    description: LOOK_FIRST,
    color: 'warning',
    timeout: LOOK_MS,
    dedupeKey: 'receipt-in-doubt',
    action: { label: 'Imprimir en otro lado', onPress: printElsewhere },
  });
