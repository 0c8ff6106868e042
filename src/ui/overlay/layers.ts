import type { ReactNode } from 'react';
import { create } from 'zustand';
import { modality } from '@/platform/modality';

export type LayerContent = {
  node: ReactNode;
  /** The system's back button, or Escape. */
  onBack: () => void;
  /** Takes the place of going back when the app shows another screen. */
  onLeave?: () => void;
};

type LayerRecord = LayerContent & {
  id: string;
  /** Let go by its owner: it may still play its exit, but no longer takes touches. */
  isLeaving: boolean;
  /** Which of all openings so far: a sheet that people open again is another one. */
  opening: number;
};

type Screen = {
  /** The page below all layers. */
  page: string;
  /** What lies over it, the lowest first. */
  layers: readonly LayerRecord[];
};

export const useLayers = create<Screen>(() => ({ page: '', layers: [] }));

const update = (change: (layers: readonly LayerRecord[]) => readonly LayerRecord[]) =>
  useLayers.setState(({ layers }) => ({ layers: change(layers) }));

let openings = 0;

/** A layer that opens, or opens again while it was leaving, goes on top. */
export function showLayer(id: string, content: LayerContent) {
  const known = useLayers.getState().layers.find((layer) => layer.id === id);
  if (!known || known.isLeaving) {
    modality.leaveField();
    const opened = { ...content, id, isLeaving: false, opening: ++openings };
    return update((layers) => [...layers.filter((layer) => layer !== known), opened]);
  }
  const { node, onBack, onLeave } = content;
  if (known.node === node && known.onBack === onBack && known.onLeave === onLeave) return;
  update((layers) => layers.map((layer) => (layer === known ? { ...known, ...content } : layer)));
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

/** Tells later whether people have gone on since: to another page, or to something that lies over it. */
export function watchScreen() {
  const before = { page: useLayers.getState().page, openings };
  return () => {
    const { page, layers } = useLayers.getState();
    const isNew = (layer: LayerRecord) => !layer.isLeaving && layer.opening > before.openings;
    return page !== before.page || layers.some(isNew);
  };
}

/** Whether people have something before them that lies over the page. */
export const hasOpenLayer = () => useLayers.getState().layers.some(({ isLeaving }) => !isLeaving);

/** For what leads to another screen, which all that is open would cover. */
export function leaveLayers() {
  const open = useLayers.getState().layers.filter(({ isLeaving }) => !isLeaving);
  for (const { onLeave, onBack } of open.reverse()) (onLeave ?? onBack)();
}

export const clearLayers = () => useLayers.setState({ layers: [] });
