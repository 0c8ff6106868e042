import { createContext, type ReactNode, use, useId, useLayoutEffect } from 'react';
import { useCarriedContexts } from './carriedContexts';
import { type LayerContent, releaseLayer, showLayer } from './layers';

type LayerPresence = {
  /** False once the owner has let go: play the exit, then call `remove`. */
  isShown: boolean;
  remove: () => void;
};

export const LayerPresenceContext = createContext<LayerPresence>({
  isShown: true,
  remove: () => undefined,
});

export const useLayerPresence = () => use(LayerPresenceContext);

type LayerProps = Omit<LayerContent, 'node'> & { visible: boolean; children: ReactNode };

/**
 * Draws its children above every screen while `visible`. When it is hidden or its owner goes, they
 * stay as they last were until their exit is over.
 */
export function Layer({ visible, onBack, onLeave, children }: LayerProps) {
  const id = useId();
  const node = useCarriedContexts(children);
  useLayoutEffect(() => {
    if (visible) showLayer(id, { node, onBack, onLeave });
    else releaseLayer(id);
  });
  useLayoutEffect(() => () => releaseLayer(id), [id]);
  return null;
}
