/*
 * Joins a drawing's ref, the sharing itself and the message of its last failure for a component,
 * with `run` deciding when a share may start.
 */
import { useRef, useState } from 'react';
import type { Svg } from 'react-native-svg';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { shareFailureMessage } from './shareFailureMessage';
import { type ShareOptions, shareSvgAsPng } from './shareSvgAsPng';

/** Shares the drawing that `svgRef` is attached to. */
export function useSvgPngShare(subject?: string) {
  const svgRef = useRef<Svg>(null);
  const { run, isRunning } = useOneAtATime();
  const [error, setError] = useState('');
  const share = (options: Omit<ShareOptions, 'svg'>) =>
    run(async () => {
      // Takes the earlier message away before the new attempt, so a success leaves none behind.
      setError('');
      // The ref is read at the moment of sharing; an unmounted drawing gives null and so
      // 'NOT_READY'.
      const result = await shareSvgAsPng({ svg: svgRef.current, ...options });
      if (!result.ok) setError(shareFailureMessage(result.failure, subject));
    });
  return { svgRef, share, isSharing: isRunning, error };
}
