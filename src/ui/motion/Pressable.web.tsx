import type { ComponentProps } from 'react';
import { type Insets, Pressable as NativePressable, View } from 'react-native';

type PressableProps = ComponentProps<typeof NativePressable>;

/** A browser has no `hitSlop`: an unseen child that reaches out takes the touches instead. */
export function Pressable({ hitSlop, children, ...rest }: PressableProps) {
  const keys = SPACE_ROLES.includes(rest.role) ? PRESSED_BY_SPACE : undefined;
  if (!hitSlop) {
    return (
      <NativePressable {...keys} {...rest}>
        {children}
      </NativePressable>
    );
  }
  return (
    <NativePressable {...keys} {...rest}>
      {(state) => (
        <>
          <View aria-hidden style={[{ position: 'absolute' }, outset(hitSlop)]} />
          {typeof children === 'function' ? children(state) : children}
        </>
      )}
    </NativePressable>
  );
}

/** The space bar works these too, but react-native-web leaves it to buttons alone. */
const SPACE_ROLES: PressableProps['role'][] = ['radio', 'switch', 'checkbox'];

const PRESSED_BY_SPACE = {
  onKeyDown: (event: KeyboardEvent) => {
    if (event.key !== ' ') return;
    event.preventDefault();
    if (!event.repeat && event.currentTarget instanceof HTMLElement) event.currentTarget.click();
  },
};

function outset(slop: number | Insets) {
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof slop === 'number' ? { top: slop, right: slop, bottom: slop, left: slop } : slop;
  return { top: -top, right: -right, bottom: -bottom, left: -left };
}
