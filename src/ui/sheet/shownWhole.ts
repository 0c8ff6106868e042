import { createContext, type RefObject, use, useEffect, useEffectEvent, useRef } from 'react';
import {
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ScrollView,
  useWindowDimensions,
  type View,
} from 'react-native';
import { focusedInput } from '../keyboard/focusedInput';
import { space } from '../tokens';
import { useSheetHeaderInset } from './sheetContexts';

/** The end of a sheet's body runs behind the round corners of its footer. */
export const FOOTER_OVERLAP = space.xl;

/** Scrolls the sheet until nothing of a part lies behind its footer or above its top. */
export const ShowWholeContext = createContext<(part: View) => void>(() => undefined);

/**
 * The `ref` of a part that comes into sight whole when it opens, and again when the phone is turned. A number in place
 * of `true` brings it back whenever it changes.
 */
export function useShownWhole(isOpen: boolean | number) {
  const part = useRef<View>(null);
  const { width } = useWindowDimensions();
  const showWhole = useEffectEvent(use(ShowWholeContext));
  // biome-ignore lint/correctness/useExhaustiveDependencies: in another window it stands elsewhere
  useEffect(() => {
    if (isOpen && part.current) showWhole(part.current);
  }, [isOpen, width]);
  return part;
}

/** For the body of a sheet: what its `ShowWholeContext` does, and what its scroll view has to tell. */
export function useShowWhole(
  scrollView: RefObject<ScrollView | null>,
  footer: RefObject<View | null>,
) {
  const headerInset = useSheetHeaderInset();
  const scrolled = useRef({ offset: 0, height: 0 });

  function showWhole(part: View) {
    footer.current?.measureInWindow((_footerX, footerTop) => {
      function wayTo(top: number, height: number) {
        const hidden = top + height + space.md - footerTop;
        // Of what is higher than the room for it, the beginning.
        const bodyTop = footerTop + FOOTER_OVERLAP - scrolled.current.height;
        const above = top - (bodyTop + headerInset) - space.sm;
        return hidden > 0 ? Math.min(hidden, above) : Math.min(above, 0);
      }
      function scrollBy(way: number) {
        if (way !== 0) scrollView.current?.scrollTo({ y: scrolled.current.offset + way });
      }
      part.measureInWindow((_x, top, _width, height) => {
        const way = wayTo(top, height);
        const input = focusedInput();
        if (!input || !part.contains(input)) return scrollBy(way);
        // Where the whole part has no room, people still see what they type.
        input.measureInWindow((_inputX, inputTop, _inputWidth, inputHeight) =>
          scrollBy(way + wayTo(inputTop - way, inputHeight)),
        );
      });
    });
  }

  return {
    showWhole,
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      scrolled.current.offset = nativeEvent.contentOffset.y;
    },
    onLayout({ nativeEvent }: LayoutChangeEvent) {
      scrolled.current.height = nativeEvent.layout.height;
    },
  };
}
