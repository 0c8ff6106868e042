import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef, useState } from 'react';
import { type ShellQuickAction, shellStore } from '../shellStore';

export type ScreenQuickAction = ShellQuickAction;

/** Offers a screen's actions in the shell's floating button for as long as the screen has the focus. */
export function useQuickActions(actions: readonly ScreenQuickAction[]) {
  const latest = useRef(actions);
  useEffect(() => {
    latest.current = actions;
  });
  // New handlers alone change nothing that is seen, and screens make them anew at every drawing.
  const [seen, setSeen] = useState(actions);
  if (signatureOf(seen) !== signatureOf(actions)) setSeen(actions);
  const publish = useCallback(() => {
    const published = seen.map((action, index) => ({
      ...action,
      onPress: () => latest.current[index]?.onPress(),
    }));
    shellStore.getState().setQuickActions(published);
    return () => {
      // The next screen may have published its own before this one loses the focus.
      const { quickActions, setQuickActions } = shellStore.getState();
      if (quickActions === published) setQuickActions([]);
    };
  }, [seen]);
  useFocusEffect(publish);
}

const signatureOf = (actions: readonly ScreenQuickAction[]) =>
  actions.map(({ id, label, active }) => [id, label, Boolean(active)].join('\0')).join('\x01');
