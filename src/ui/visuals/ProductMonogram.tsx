import { Image } from 'expo-image';
import { InitialDisc } from './InitialDisc';
import { cldSquare } from './pictureUrl';
import { productColor } from './productColor';
import { productInitial } from './productInitial';

type ProductMonogramProps = {
  name: string;
  tint?: string | null;
  uri?: string | null;
  size: number;
};

export function ProductMonogram({ name, tint, uri, size }: ProductMonogramProps) {
  if (uri) {
    return (
      <Image
        source={cldSquare(uri, size * 2)}
        recyclingKey={uri}
        contentFit="cover"
        transition={0}
        style={{ width: size, height: size, borderRadius: Math.round(size / 2) }}
      />
    );
  }
  return (
    <InitialDisc
      text={productInitial(name)}
      color={productColor(name, tint)}
      size={size}
      fontSize={Math.round(size * 0.4)}
    />
  );
}
