import { z } from 'zod';

export const nullableText = z.string().nullable();

/** Pesos as text or number; they go out with two decimals. */
export const amount = z
  .union([z.number(), z.string().regex(/^-?\d+(\.\d+)?$/)])
  .transform((pesos) => Number(pesos).toFixed(2));

export const count = z.int().min(0);
