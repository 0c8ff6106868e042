import { useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Text, type TextProps } from './Text';
import { textVariants } from './textVariants';

type FittingTextProps = Omit<TextProps, 'ref'> & { children: string };

function contentWidth(line: HTMLElement) {
  // A line that is cut short reports its whole content only as scrollable width.
  if (line.scrollWidth > line.clientWidth) return line.scrollWidth;
  const content = document.createRange();
  content.selectNodeContents(line);
  return content.getBoundingClientRect().width;
}

/** Layouts are exact to a 64th of a pixel. */
const SAME = 0.05;
const STEP = 0.02;

/**
 * Measured from full size on. Widths of letters are rounded, so that a slightly smaller text can be as wide as
 * before: it is measured again until it fits.
 */
function fittingScale(line: HTMLElement, fullSize: number, smallest: number) {
  const { fontSize } = line.style;
  const room = line.clientWidth - 1;
  let scale = 1;
  while (scale > smallest) {
    line.style.fontSize = `${fullSize * scale}px`;
    const width = contentWidth(line);
    if (width - line.getBoundingClientRect().width <= SAME) break;
    scale = Math.max(smallest, Math.min(scale - STEP, (scale * room) / width));
  }
  line.style.fontSize = fontSize;
  return scale;
}

export function FittingText({
  variant = 'body',
  minimumFontScale = 0.7,
  style,
  children,
  ...rest
}: FittingTextProps) {
  const line = useRef<HTMLElement>(null);
  const [scale, setScale] = useState(1);
  const fullSize = StyleSheet.flatten(style)?.fontSize ?? textVariants[variant].fontSize;

  const fitLine = () => {
    const node = line.current;
    if (node) setScale(fittingScale(node, fullSize, minimumFontScale));
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: another text needs another size
  useLayoutEffect(() => {
    fitLine();
    // The box keeps its size when the font arrives, but the text doesn't.
    if (document.fonts.status === 'loading') void document.fonts.ready.then(fitLine);
  }, [children]);

  return (
    <Text
      // A text of the browser build is an element of the page.
      ref={line as never}
      variant={variant}
      numberOfLines={1}
      onLayout={fitLine}
      {...rest}
      style={[style, scale < 1 && { fontSize: fullSize * scale }]}
    >
      {children}
    </Text>
  );
}
