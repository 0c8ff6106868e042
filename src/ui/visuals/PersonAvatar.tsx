/*
 * Draws a person's initials on a disc whose colour follows from the name, so a changed name may
 * change it.
 */
import { InitialDisc } from './InitialDisc';
import { productColor } from './productColor';

type PersonAvatarProps = { name: string; initials: string; size?: number };

export function PersonAvatar({ name, initials, size = 52 }: PersonAvatarProps) {
  return (
    <InitialDisc
      text={initials}
      color={productColor(name)}
      size={size}
      fontSize={Math.round(size * 0.34)}
    />
  );
}
