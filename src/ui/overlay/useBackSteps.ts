import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useChangedJustNow } from '@/core/writes/useChangedJustNow';
import { modality } from '@/platform/modality';
import { useLayers } from './layers';

/**
 * Each press of back takes one step in what lies in front. One that comes before the last step is drawn would
 * only repeat that, and waits. Right after the last one nothing is left to close, and the screen below stays.
 */
export function useBackSteps(topId: string | undefined) {
  const [steps, setSteps] = useState(0);
  const undrawn = useRef(0);
  const takeStep = useEffectEvent(() => {
    setSteps(steps + 1);
    const { layers } = useLayers.getState();
    layers.findLast(({ isLeaving }) => !isLeaving)?.onBack();
  });
  const onPress = useEffectEvent(() => {
    undrawn.current += 1;
    if (undrawn.current === 1) takeStep();
  });
  useEffect(() => {
    if (steps === 0) return;
    undrawn.current -= 1;
    if (undrawn.current > 0) takeStep();
  }, [steps]);
  const hasJustStepped = useChangedJustNow(steps);
  const isListening = topId !== undefined || hasJustStepped;
  useEffect(() => {
    if (isListening) return modality.onBackRequest(() => onPress());
  }, [isListening]);
}
