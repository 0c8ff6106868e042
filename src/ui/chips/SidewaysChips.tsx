import { type ReactNode, useRef } from 'react';
import type { LayoutRectangle, ViewStyle } from 'react-native';
import { colors, space } from '../tokens';
import { FadingRow } from './FadingRow';
import { filterChipOffset } from './filterChipOffset';
import { useSidewaysScroll } from './useSidewaysScroll';

type SidewaysChipsProps = Pick<ViewStyle, 'justifyContent'> & {
  hasChoice: boolean;
  /** The free space after the last chip. */
  endSpace?: number;
  /** The chosen chip tells its place to the function that it is given. */
  children: (onPlace: (place: LayoutRectangle) => void) => ReactNode;
};

/**
 * Opens at its first chip, or with the choice in its middle where that would be out of sight. From then on
 * the row stays where it is: moved under a finger, it would give a second tap to another chip.
 */
export function SidewaysChips({
  hasChoice,
  endSpace = 0,
  justifyContent,
  children,
}: SidewaysChipsProps) {
  const scrollView = useSidewaysScroll();
  const isOpen = useRef(!hasChoice);
  const sizes = useRef({ viewport: 0, content: 0, x: 0, width: 0 });
  const learn = (news: Partial<typeof sizes.current>) => {
    Object.assign(sizes.current, news);
    const { viewport, content, x, width } = sizes.current;
    if (isOpen.current || !viewport || !content || !width) return;
    isOpen.current = true;
    if (x + width <= viewport) return;
    scrollView.current?.scrollTo({
      x: filterChipOffset(x, width, viewport, content),
      animated: false,
    });
  };
  return (
    <FadingRow
      scrollViewRef={scrollView}
      bg={colors.bg}
      endSpace={endSpace}
      style={{ flexGrow: 1, gap: space.xs, justifyContent }}
      onLayout={({ nativeEvent }) => learn({ viewport: nativeEvent.layout.width })}
      onContentSizeChange={(content) => learn({ content })}
    >
      {children(({ x, width }) => learn({ x, width }))}
    </FadingRow>
  );
}
