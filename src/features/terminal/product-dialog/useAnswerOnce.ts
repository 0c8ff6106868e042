import { useRef } from 'react';

/** A busy device hands on a second tap after the first one has closed the dialog. */
export function useAnswerOnce(onConfirm: (value: number, notes: string) => void) {
  const isAnswered = useRef(false);
  return (value: number, notes: string) => {
    if (isAnswered.current) return;
    isAnswered.current = true;
    onConfirm(value, notes);
  };
}
