import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect } from 'react';
import { useStore } from 'zustand';
import { navigate } from '@/core/api/apiClient';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { appState } from '@/platform/appState';
import { type UnsavedMoves, unsavedMovesOf } from './unsavedMoves';

/** The tables of the active branch that were moved and whose places the server doesn't have yet. */
export function useUnsavedMoves() {
  const unsaved = unsavedMovesOf(useCurrentBranchId() ?? '');
  const state = useStore(unsaved.store);
  useFocusEffect(useCallback(() => () => void saveOnLeaving(unsaved), [unsaved]));
  useEffect(
    () =>
      appState.subscribe((isActive) => {
        // They have read that it failed, and would read it again each time they come back.
        if (!isActive && !unsaved.store.getState().hasFailed) void saveOnLeaving(unsaved);
      }),
    [unsaved],
  );
  return { ...state, move: unsaved.move, retry: unsaved.retry };
}

/** Elsewhere nothing else tells that the room is not as it was arranged. */
async function saveOnLeaving(unsaved: UnsavedMoves) {
  if (await unsaved.saveNow()) return;
  addToast({
    title: 'No se guardó la distribución del salón',
    description: 'Tus cambios siguen en el plano de la sucursal. Reintentá desde ahí.',
    color: 'danger',
    dedupeKey: 'floor-not-saved',
    action: { label: 'Ir a mesas', onPress: () => navigate({ to: '/pos/tables' }) },
  });
}
