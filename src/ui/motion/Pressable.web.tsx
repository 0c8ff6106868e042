import type { ComponentProps } from 'react';
import { type Insets, Pressable as NativePressable, View } from 'react-native';

type PressableProps = ComponentProps<typeof NativePressable>;

/** A browser has no `hitSlop`: an unseen child that reaches out takes the touches instead. */
export function Pressable({ hitSlop, children, ...rest }: PressableProps) {
  if (!hitSlop) return <NativePressable {...rest}>{children}</NativePressable>;
  return (
    <NativePressable {...rest}>
      {(state) => (
        <>
          <View aria-hidden style={[{ position: 'absolute' }, outset(hitSlop)]} />
          {typeof children === 'function' ? children(state) : children}
        </>
      )}
    </NativePressable>
  );
}

function outset(slop: number | Insets) {
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof slop === 'number' ? { top: slop, right: slop, bottom: slop, left: slop } : slop;
  return { top: -top, right: -right, bottom: -bottom, left: -left };
}
