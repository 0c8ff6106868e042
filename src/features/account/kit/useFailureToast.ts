import { useEffect, useRef } from 'react';
import { addToast } from '@/core/notices/addToast';
import { dismissToast } from '@/ui';

/** One notice for all failed attempts at something. It goes with the form, or once one succeeds. */
export function useFailureToast() {
  const shown = useRef('');
  const clear = () => dismissToast(shown.current);
  useEffect(() => () => dismissToast(shown.current), []);
  return {
    clear,
    tell(title: string, description: string | null) {
      clear();
      shown.current = addToast({ color: 'danger', title, description: description ?? undefined });
    },
  };
}
