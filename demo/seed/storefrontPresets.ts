/*
 * Stores the ready-made storefront designs, at present a single one. Each is built by
 * `definePreset` when the module loads and put into `state` unchanged.
 */
import { definePreset } from '@/domain/online-store/storefront/storefrontPreset';
import { idOf } from '../engine/ids';
import { put, type State } from '../state';

/**
 * Made from the display name, not from the preset's own `id`, so a new name means a new version
 * id.
 */
export const presetVersionId = (name: string): string => idOf(`preset version ${name}`);

const OFFICIAL = [
  definePreset({
    id: 'fiestas-patrias',
    name: 'Fiestas Patrias',
    description: 'Rojo, azul y papel claro para la carta de septiembre.',
    author: 'Kova',
    templateId: 'cantina',
    layoutStyle: 'GRID',
    theme: {
      primaryColor: '#1D3F8F',
      secondaryColor: '#F6E7C8',
      accentColor: '#C8102E',
      overrides: { background: '#FFFDF7', text: '#1B2333' },
    },
  }),
];

export function addStorefrontPresets(state: State): void {
  for (const preset of OFFICIAL) {
    // The creation time is fixed, since only `state` is passed in and no clock.
    put(state.storefrontPresets, {
      id: presetVersionId(preset.name),
      preset,
      createdAt: '2026-08-20T12:00:00.000Z',
    });
  }
}
