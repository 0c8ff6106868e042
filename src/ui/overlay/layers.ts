import type { ReactNode } from 'react';
import { create } from 'zustand';
import { modality } from '@/platform/modality';

export type LayerContent = {
  node: ReactNode;
  /** The system's back button, or Escape. */
  onBack: () => void;
};

export type LayerRecord = LayerContent & {
  id: string;
  /** Let go by its owner: it may still play its exit, but no longer takes touches. */
  isLeaving: boolean;
};

/** What lies over the screens, the lowest first. */
export const useLayers = create<{ layers: readonly LayerRecord[] }>(() => ({ layers: [] }));

const update = (change: (layers: readonly LayerRecord[]) => readonly LayerRecord[]) =>
  useLayers.setState(({ layers }) => ({ layers: change(layers) }));

/** A layer that opens, or opens again while it was leaving, goes on top. */
export function showLayer(id: string, { node, onBack }: LayerContent) {
  const record = { id, node, onBack, isLeaving: false };
  const known = useLayers.getState().layers.find((layer) => layer.id === id);
  if (!known || known.isLeaving) {
    modality.leaveField();
    return update((layers) => [...layers.filter((layer) => layer !== known), record]);
  }
  if (known.node === node && known.onBack === onBack) return;
  update((layers) => layers.map((layer) => (layer === known ? record : layer)));
}

/** Starts the exit; the layer's content asks for `removeLayer` when it is out of sight. */
export function releaseLayer(id: string) {
  const known = useLayers.getState().layers.find((layer) => layer.id === id);
  if (!known || known.isLeaving) return;
  update((layers) =>
    layers.map((layer) => (layer === known ? { ...layer, isLeaving: true } : layer)),
  );
}

export function removeLayer(id: string) {
  update((layers) => layers.filter((layer) => layer.id !== id));
}

export const clearLayers = () => useLayers.setState({ layers: [] });
