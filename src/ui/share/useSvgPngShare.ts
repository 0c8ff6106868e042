import { useRef, useState } from 'react';
import type { Svg } from 'react-native-svg';
import { shareFailureMessage } from './shareFailureMessage';
import { type ShareOptions, shareSvgAsPng } from './shareSvgAsPng';

/** Shares the drawing that `svgRef` is attached to. */
export function useSvgPngShare(subject?: string) {
  const svgRef = useRef<Svg>(null);
  const [isSharing, setSharing] = useState(false);
  const [error, setError] = useState('');
  const share = async (options: Omit<ShareOptions, 'svg'>) => {
    setError('');
    setSharing(true);
    try {
      const result = await shareSvgAsPng({ svg: svgRef.current, ...options });
      if (!result.ok) setError(shareFailureMessage(result.failure, subject));
    } finally {
      setSharing(false);
    }
  };
  return { svgRef, share, isSharing, error };
}
