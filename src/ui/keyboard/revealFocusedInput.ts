import { Dimensions, type ScrollView } from 'react-native';
import { focusedInput } from './focusedInput';

type Reveal = {
  scrollView: ScrollView | null;
  /** Where the view is scrolled to now. */
  offset: number;
  /** The lower part of the window that the input has to stay clear of. */
  covered: number;
};

export function revealFocusedInput({ scrollView, offset, covered }: Reveal) {
  const input = focusedInput();
  if (!input || !scrollView) return;
  const visibleBottom = Dimensions.get('window').height - covered;
  input.measureInWindow((_x, y, _width, height) => {
    const overlap = y + height - visibleBottom;
    if (overlap > 0) scrollView.scrollTo({ y: offset + overlap, animated: true });
  });
}
