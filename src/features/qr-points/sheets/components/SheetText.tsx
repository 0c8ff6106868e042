import { Text, type TextProps } from 'react-native-svg';

/** Texts are measured in print points. */
export const PX_PER_PT = 300 / 72;

/** Named, because a browser would write the picture in another family than the preview. */
export const SheetText = (props: TextProps) => (
  <Text textAnchor="middle" fontFamily="sans-serif" {...props} />
);
