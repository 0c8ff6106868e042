import { Image, type ImageStyle } from 'expo-image';
import type { StyleProp } from 'react-native';

type StorePictureProps = {
  source: number | undefined;
  /** Left out where the picture's button says it all. */
  alt?: string;
  style?: StyleProp<ImageStyle>;
};

/** A whole sample store, as tall as it is drawn. */
export const StorePicture = ({ source, alt = '', style }: StorePictureProps) => (
  <Image
    source={source}
    // A browser overlooks its "alt".
    accessibilityLabel={alt}
    accessible={alt !== ''}
    contentFit="cover"
    style={[{ aspectRatio: 39 / 92 }, style]}
  />
);
