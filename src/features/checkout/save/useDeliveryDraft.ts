/*
 * Holds the form state of a delivery: address, fee, way of dispatch and courier. The fee and the
 * mode show the branch's defaults until somebody changes them, and whether the form can be
 * submitted is worked out anew on each render.
 */
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useOptionalChoice } from '@/core/timing/useOptionalChoice';
import { useDeliveryConfig } from './deliveryConfigQueries';
import { canSubmitDispatch, type DispatchMode, defaultDispatchMode } from './dispatchRules';

/** What is typed for a delivery, on top of what the branch has settled. */
export function useDeliveryDraft(publishesToPool: boolean | null | undefined) {
  const usualFee = useDeliveryConfig(useCurrentBranchId()).data?.fee;
  const [address, setAddress] = useState('');
  // Null means untouched, so the usual fee shows as soon as it has loaded: 2490.6 becomes "2491".
  // A fee that was cleared is '', which `??` keeps.
  const [typedFee, setTypedFee] = useState<string | null>(null);
  const [chosenMode, setChosenMode] = useState<DispatchMode | null>(null);
  const [courierId, setCourierId] = useState<string | null>(null);
  const toggleCourier = useOptionalChoice(courierId, setCourierId);
  const mode = chosenMode ?? defaultDispatchMode(publishesToPool);
  return {
    address,
    setAddress,
    /** Digits. */
    fee: typedFee ?? (usualFee ? String(Math.round(usualFee)) : ''),
    setFee: setTypedFee,
    mode,
    chooseMode(next: DispatchMode) {
      setChosenMode(next);
      // A courier chosen before would otherwise stay selected under a mode that doesn't use one.
      if (next !== 'courier') setCourierId(null);
    },
    courierId,
    toggleCourier,
    canSubmit: address.trim() !== '' && canSubmitDispatch(mode, courierId),
  };
}

export type DeliveryDraft = ReturnType<typeof useDeliveryDraft>;
