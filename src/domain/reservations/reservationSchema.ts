/*
 * Checks and converts what a reservation form holds. The party size is coerced to a number, so an
 * empty field becomes 0 and fails the minimum of 1, and the end must fall after the start.
 */
import { z } from 'zod';

/**
 * Trims before it measures, so spaces at the ends don't count and a name of spaces alone fails
 * `min(1)`.
 */
const text = (maxLength: number) =>
  z.string().trim().max(maxLength, `Máximo ${maxLength} caracteres`);

/** What the form holds: texts as typed, `startAt` and `endAt` as any date and time. */
export const reservationSchema = z
  .object({
    customerName: text(160).min(1, 'Nombre requerido'),
    customerPhone: text(40).optional(),
    partySize: z.coerce
      .number('Número de personas inválido')
      .int('Número de personas inválido')
      .min(1, 'Mínimo 1')
      .max(1000, 'Máximo 1000'),
    startAt: z.string().min(1, 'Inicio requerido'),
    endAt: z.string().min(1, 'Fin requerido'),
    tableId: z.literal('').or(z.guid('Mesa inválida')).optional(),
    notes: text(500).optional(),
  })
  .refine(({ startAt, endAt }) => new Date(endAt) > new Date(startAt), {
    path: ['endAt'],
    error: 'El fin debe ser posterior al inicio',
  });

export type ReservationValues = z.output<typeof reservationSchema>;
