import { Text, type TextProps } from './Text';

type FittingTextProps = TextProps & { children: string };

/** One line that shrinks to the room it has, down to `minimumFontScale` of its size. */
export function FittingText(props: FittingTextProps) {
  return <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.7} {...props} />;
}
