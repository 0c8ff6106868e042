import { useEffect, useLayoutEffect, useState } from 'react';
import { Button } from '@/ui';
import type { ButtonProps } from '@/ui/button/Button';

const TIME_TO_READ_MS = 1000;

/**
 * Takes the money. When an attempt stops to show another total, the next of several impatient taps must
 * not agree to it before anybody has read it.
 */
export function ChargeButton({ loading = false, ...button }: ButtonProps) {
  const [isResting, setResting] = useState(false);
  useLayoutEffect(() => (loading ? () => setResting(true) : undefined), [loading]);
  useEffect(() => {
    if (!isResting) return;
    const timer = setTimeout(() => setResting(false), TIME_TO_READ_MS);
    return () => clearTimeout(timer);
  }, [isResting]);
  return <Button {...button} loading={loading || isResting} />;
}
