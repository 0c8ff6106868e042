import { useRef, useState } from 'react';
import type { Svg } from 'react-native-svg';
import { shareFailureMessage } from './shareFailureMessage';
import { type ShareOptions, shareSvgAsPng } from './shareSvgAsPng';

/** Shares the drawing that `svgRef` is attached to. */
export function useSvgPngShare(subject?: string) {
  const svgRef = useRef<Svg>(null);
  // A second tap may come before the button is disabled, and would share the picture twice.
  const isAtWork = useRef(false);
  const [isSharing, setSharing] = useState(false);
  const [error, setError] = useState('');
  const share = async (options: Omit<ShareOptions, 'svg'>) => {
    if (isAtWork.current) return;
    isAtWork.current = true;
    setError('');
    setSharing(true);
    try {
      const result = await shareSvgAsPng({ svg: svgRef.current, ...options });
      if (!result.ok) setError(shareFailureMessage(result.failure, subject));
    } finally {
      isAtWork.current = false;
      setSharing(false);
    }
  };
  return { svgRef, share, isSharing, error };
}
