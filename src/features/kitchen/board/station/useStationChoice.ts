import { useEffect, useState } from 'react';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { setSelectedKdsScreen, useSelectedKdsScreenId } from './selectedKdsScreen';
import { selectKdsScreen } from './selectKdsScreen';

/** The station that this device shows, and a notice when the one it remembers is not offered any more. */
export function useStationChoice(screens: readonly KdsScreen[]) {
  const [notice, setNotice] = useState('');
  const { screen, fellBack } = selectKdsScreen(screens, useSelectedKdsScreenId());
  useEffect(() => {
    if (!fellBack || !screen) return;
    setNotice(`Se abrió "${screen.name}" porque la pantalla recordada ya no está disponible.`);
    setSelectedKdsScreen(screen.id);
  }, [fellBack, screen]);
  return {
    selectedScreen: screen,
    screenFallbackNotice: notice,
    selectScreen({ id }: KdsScreen) {
      setNotice('');
      setSelectedKdsScreen(id);
    },
  };
}
