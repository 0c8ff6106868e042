import { guestTextProblems } from './guestTexts';

/** What the form holds: texts as typed, `startAt` and `endAt` as any date and time. */
export type ReservationValues = {
  customerName: string;
  customerPhone?: string;
  partySize: number;
  startAt: string;
  endAt: string;
  tableId?: string;
  notes?: string;
};

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

/**
 * The values to save, or what is wrong with the first of them that can't be. A table's sheet opens the
 * form, and a library that checks forms would load with the first screen of the app.
 */
export function checkReservation(form: ReservationValues): {
  values?: ReservationValues;
  problem?: string;
} {
  const { partySize, startAt, endAt, tableId } = form;
  const values = {
    customerName: form.customerName.trim(),
    customerPhone: form.customerPhone?.trim(),
    partySize,
    startAt,
    endAt,
    tableId,
    notes: form.notes?.trim(),
  };
  const problem = problemOf(values);
  return problem ? { problem } : { values };
}

function problemOf(values: ReservationValues): string | undefined {
  const { customerName, partySize, startAt, endAt, tableId } = values;
  if (!customerName) return 'Nombre requerido';
  const [tooLong] = Object.values(guestTextProblems(values));
  if (tooLong) return tooLong;
  if (!Number.isInteger(partySize)) return 'Número de personas inválido';
  if (partySize < 1) return 'Mínimo 1';
  if (partySize > 1000) return 'Máximo 1000';
  if (!startAt) return 'Inicio requerido';
  if (!endAt) return 'Fin requerido';
  if (tableId && !UUID.test(tableId)) return 'Mesa inválida';
  return new Date(endAt) > new Date(startAt) ? undefined : 'El fin debe ser posterior al inicio';
}
