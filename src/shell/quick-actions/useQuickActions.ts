import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef } from 'react';
import { type ShellQuickAction, shellStore } from '../shellStore';

export type ScreenQuickAction = ShellQuickAction;

/** Offers a screen's actions in the shell's floating button for as long as the screen has the focus. */
export function useQuickActions(actions: readonly ScreenQuickAction[]) {
  const latest = useRef(actions);
  useEffect(() => {
    latest.current = actions;
  });
  const signature = signatureOf(actions);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what the user sees decides, not new handlers
  const publish = useCallback(() => {
    const published = latest.current.map((action, index) => ({
      ...action,
      onPress: () => latest.current[index]?.onPress(),
    }));
    shellStore.getState().setQuickActions(published);
    return () => {
      // The next screen gains the focus before this one loses it, and has published its own.
      const { quickActions, setQuickActions } = shellStore.getState();
      if (quickActions === published) setQuickActions([]);
    };
  }, [signature]);
  useFocusEffect(publish);
}

const signatureOf = (actions: readonly ScreenQuickAction[]) =>
  actions.map(({ id, label, active }) => [id, label, Boolean(active)].join('\0')).join('\x01');
