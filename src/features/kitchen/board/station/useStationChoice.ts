import { useEffect, useState } from 'react';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { setSelectedKdsScreen, useSelectedKdsScreenId } from './selectedKdsScreen';
import { selectKdsScreen } from './selectKdsScreen';

/** The station that this device shows, and a notice when the one it remembers is not offered any more. */
export function useStationChoice(screens: readonly KdsScreen[]) {
  const rememberedId = useSelectedKdsScreenId();
  const { screen, fellBack } = selectKdsScreen(screens, rememberedId);
  const [missing, setMissing] = useState<{ id: string | null; notice: string } | null>(null);
  // The office may only have paused it, and nobody touches the screen at the bar.
  const returned = screens.find(({ id }) => id === missing?.id);
  useEffect(() => {
    if (returned) {
      setMissing(null);
      setSelectedKdsScreen(returned.id);
    } else if (fellBack && screen) {
      const notice = `Se abrió "${screen.name}" porque la pantalla recordada ya no está disponible.`;
      setMissing((earlier) => ({ id: earlier?.id ?? rememberedId, notice }));
      setSelectedKdsScreen(screen.id);
    }
  }, [returned, fellBack, screen, rememberedId]);
  return {
    selectedScreen: screen,
    screenFallbackNotice: missing?.notice ?? '',
    selectScreen({ id }: KdsScreen) {
      setMissing(null);
      setSelectedKdsScreen(id);
    },
  };
}
