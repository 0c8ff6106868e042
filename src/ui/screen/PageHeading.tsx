/*
 * Draws a title as the page's level-one heading and gives the same words to `usePageTitle` for the
 * browser's tab.
 */
import { Text, type TextProps } from '../text/Text';
import { usePageTitle } from './usePageTitle';

type PageHeadingProps = Omit<TextProps, 'children'> & { title: string };

/** For a page without the usual header. */
export function PageHeading({ title, ...look }: PageHeadingProps) {
  usePageTitle(title);
  return (
    <Text role="heading" aria-level={1} {...look}>
      {title}
    </Text>
  );
}
