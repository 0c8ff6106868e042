/*
 * Draws a product's picture as a circle, or its initial on a disc of the same size when there is
 * no picture or it fails to load.
 */
import { InitialDisc } from './InitialDisc';
import { Picture } from './Picture';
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
  // Asks for twice the drawn size, for dense screens: 40 loads 80 by 80 pixels.
  return (
    <Picture
      url={cldSquare(uri, size * 2)}
      style={{ width: size, height: size, borderRadius: Math.round(size / 2) }}
      fallback={
        <InitialDisc
          text={productInitial(name)}
          color={productColor(name, tint)}
          size={size}
          fontSize={Math.round(size * 0.4)}
        />
      }
    />
  );
}
