import { use, useId } from 'react';
import { FormPlaceContext } from '../sheet/formPlace';
import { setJob } from './jobs';
import { LayerIdContext } from './keptClear';
import { takeBackFailures } from './toasts';

/** For whatever people press to have something done: what went wrong the last time is no longer news. */
export function useJob() {
  const layer = use(LayerIdContext);
  const form = use(FormPlaceContext);
  const button = useId();
  return {
    begin(by: 'press' | 'Enter' = 'press') {
      const job = by === 'press' ? { layer, form, button } : { layer, form };
      setJob(job);
      takeBackFailures(job);
    },
  };
}
