import type { KdsScreen } from '@/domain/kitchen/screens/types';

/** The station to show, and whether it stands in for the one that the device remembers. */
export function selectKdsScreen(screens: readonly KdsScreen[], rememberedId: string | null) {
  const remembered = screens.find(({ id }) => id === rememberedId);
  const screen = remembered ?? screens[0];
  return { screen, fellBack: !remembered && Boolean(screen) && rememberedId !== null };
}
