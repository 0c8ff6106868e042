import { useRef } from 'react';
import type { DishWishes } from '@/domain/orders/dishWishes';

/** A busy device hands on a second tap after the first one has closed the dialog. */
export function useAnswerOnce(onConfirm: (value: number, wishes: DishWishes) => void) {
  const isAnswered = useRef(false);
  return (value: number, wishes: DishWishes) => {
    if (isAnswered.current) return;
    isAnswered.current = true;
    onConfirm(value, wishes);
  };
}
