import { isCourierCashUnchecked } from './courierCashNote';

/** In the notes of a till whose device has thrown away paid sales: the service expects nothing of their cash. */
export const DISCARDED_SALES = 'Se descartaron ventas sin subir';

/** Whether a till that balances does so on the mere word of whoever closed it. */
export const isClosingUnchecked = (notes: string | null | undefined) =>
  isCourierCashUnchecked(notes) || notes?.includes(DISCARDED_SALES) === true;
