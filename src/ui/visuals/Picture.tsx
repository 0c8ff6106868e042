import { Image, type ImageContentFit, type ImageStyle } from 'expo-image';
import { type ReactNode, useState } from 'react';
import type { StyleProp } from 'react-native';

type PictureProps = {
  url?: string | null;
  /** Also stands in for a picture that can't be loaded, as without a network. */
  fallback: ReactNode;
  style: StyleProp<ImageStyle>;
  /** By default the picture fills its place, and loses its edges. */
  contentFit?: ImageContentFit;
};

export function Picture({ url, fallback, style, contentFit = 'cover' }: PictureProps) {
  const [missing, setMissing] = useState<string>();
  if (!url || url === missing) return fallback;
  return (
    <Image
      source={url}
      // Its name stands beside it; without any, a screen reader says the file's.
      accessibilityLabel=""
      recyclingKey={url}
      contentFit={contentFit}
      transition={0}
      onError={() => setMissing(url)}
      style={style}
    />
  );
}
