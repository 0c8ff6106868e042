import { useState } from 'react';

/** Which half of the cart is shown. An empty cart has only items. */
export function useOrderFlow(isCartEmpty: boolean) {
  const [step, setStep] = useState<'items' | 'details'>('items');
  if (isCartEmpty && step === 'details') setStep('items');
  return {
    step,
    goToDetails: () => setStep('details'),
    goToItems: () => setStep('items'),
  };
}
