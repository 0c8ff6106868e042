import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { modality } from '@/platform/modality';
import { useLayers } from './layers';

/**
 * Each press of back takes one step in what lies in front. One that comes before the last step is drawn would
 * only repeat that, and waits.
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
  useEffect(() => {
    if (topId) return modality.onBackRequest(() => onPress());
  }, [topId]);
}
