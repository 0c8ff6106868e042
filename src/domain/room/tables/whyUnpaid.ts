import { busyText } from '@/core/errors/busyText';
import { errorText } from '@/core/errors/errorText';
import { SaleProblem } from '@/domain/sales/SaleProblem';

/** What people read of an order that its table's payment has left open. */
export const whyUnpaid = (error: unknown): string =>
  error instanceof SaleProblem ? error.message : errorText(error, { fallback: busyText(error) });
