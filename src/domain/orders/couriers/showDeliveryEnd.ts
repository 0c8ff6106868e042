import { addToast } from '@/core/notices/addToast';
import type { DeliveryEnd } from './courierQueries';

/** Nobody is told that they ended what was over before. */
export const showDeliveryEnd = (end: DeliveryEnd, done: string) =>
  addToast(
    end === 'gone'
      ? { title: 'La entrega ya no está en curso' }
      : { title: done, color: 'success' },
  );
