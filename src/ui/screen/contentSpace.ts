import type { EdgeInsets } from 'react-native-safe-area-context';
import { space } from '../tokens';

/** The floating header band below the top inset. */
export const SCREEN_HEADER_HEIGHT = 64;
/** The room below a screen's content that lets its end scroll clear of the floating dock. */
export const DOCK_CLEARANCE = 88;

export type ScreenEdge = 'top' | 'right' | 'bottom' | 'left';

type Layout = {
  edges: readonly ScreenEdge[];
  insets: EdgeInsets;
  hasHeader: boolean;
};

/** The safe-area edges that the frame itself stays clear of. */
export function frameSpace({ edges, insets, hasHeader }: Layout) {
  const inset = (edge: ScreenEdge) => (edges.includes(edge) ? insets[edge] : 0);
  return {
    paddingTop: hasHeader ? 0 : inset('top'),
    paddingBottom: hasHeader ? 0 : inset('bottom'),
    paddingLeft: inset('left'),
    paddingRight: inset('right'),
  };
}

/** A clearance takes the place of the inner space on its side. */
export function contentSpace({
  edges,
  insets,
  hasHeader,
  scroll,
  padded,
  reserveDock = scroll,
  dockClearance = DOCK_CLEARANCE,
}: Layout & { scroll: boolean; padded: boolean; reserveDock?: boolean; dockClearance?: number }) {
  const keepsDock = reserveDock && edges.includes('bottom');
  return {
    ...(padded && { padding: space.lg }),
    ...(!scroll && { paddingBottom: 0 }),
    ...(hasHeader && { paddingTop: insets.top + SCREEN_HEADER_HEIGHT }),
    ...(keepsDock && { paddingBottom: insets.bottom + dockClearance }),
  };
}
