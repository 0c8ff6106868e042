import type { ReactNode } from 'react';
import { SHEET_BG } from '../sheet/sheetTokens';
import { space } from '../tokens';
import { FADE_WIDTH, FadingRow } from './FadingRow';
import type { useCenteredChip } from './useCenteredChip';
import { useSidewaysScroll } from './useSidewaysScroll';

type ChipRowProps = {
  children: ReactNode;
  /** The "#RRGGBB" colour behind the row, into which the chips run out. */
  bg?: string;
  /** Of `useCenteredChip`, for a row whose active chip stays in sight. */
  row?: ReturnType<typeof useCenteredChip>['row'];
};

export function ChipRow({ children, bg = SHEET_BG, row }: ChipRowProps) {
  const scrollView = useSidewaysScroll();
  return (
    <FadingRow
      scrollViewRef={row?.ref ?? scrollView}
      bg={bg}
      endSpace={FADE_WIDTH}
      style={{ gap: space.sm }}
      onLayout={row?.onLayout}
      onContentSizeChange={row?.onContentSizeChange}
    >
      {children}
    </FadingRow>
  );
}
