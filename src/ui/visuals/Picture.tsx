import { Image, type ImageStyle } from 'expo-image';
import { type ReactNode, useState } from 'react';
import type { StyleProp } from 'react-native';

type PictureProps = {
  url?: string | null;
  /** Also stands in for a picture that can't be loaded, as without a network. */
  fallback: ReactNode;
  style: StyleProp<ImageStyle>;
};

export function Picture({ url, fallback, style }: PictureProps) {
  const [missing, setMissing] = useState<string>();
  if (!url || url === missing) return fallback;
  return (
    <Image
      source={url}
      recyclingKey={url}
      contentFit="cover"
      transition={0}
      onError={() => setMissing(url)}
      style={style}
    />
  );
}
