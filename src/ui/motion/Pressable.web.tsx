import type { ComponentProps, MouseEvent } from 'react';
import { type Insets, Pressable as NativePressable, View } from 'react-native';
import { followed } from './followPressed';

type PressableProps = ComponentProps<typeof NativePressable>;

/** A browser has no `hitSlop`: an unseen child that reaches out takes the touches instead. */
export function Pressable({
  hitSlop,
  children,
  onPress,
  'aria-selected': isSelected,
  ...rest
}: PressableProps) {
  const props = {
    onPress: onPress && followed(onPress),
    ...(isSelected && isPlace(rest) && HERE),
    ...(SPACE_ROLES.includes(rest.role) && PRESSED_BY_SPACE),
    ...(rest.onLongPress && pressedByMenu(rest.onLongPress)),
    ...(rest.onLongPress && { ref: rest['aria-disabled'] ? markDisabled : markEnabled }),
    ...rest,
  };
  if (!hitSlop) return <NativePressable {...props}>{children}</NativePressable>;
  return (
    <NativePressable {...props}>
      {(state) => (
        <>
          <View aria-hidden style={[{ position: 'absolute' }, outset(hitSlop)]} />
          {typeof children === 'function' ? children(state) : children}
        </>
      )}
    </NativePressable>
  );
}

/**
 * Android hears `aria-selected` of everything that is chosen; a browser allows it to neither buttons nor radios.
 * What is no switch and no choice leads to a place.
 */
const isPlace = (props: object) => !('aria-pressed' in props || 'aria-checked' in props);

const HERE = { 'aria-current': true };

/** The space bar works these too, but react-native-web leaves it to buttons alone. */
const SPACE_ROLES: PressableProps['role'][] = ['radio', 'switch', 'checkbox'];

const PRESSED_BY_SPACE = {
  onKeyDown: (event: KeyboardEvent) => {
    if (event.key !== ' ') return;
    event.preventDefault();
    if (!event.repeat && event.currentTarget instanceof HTMLElement) event.currentTarget.click();
  },
};

/**
 * Nobody holds a key down for a long press: the menu key takes its place, as the right button does for
 * a mouse. After a finger's long press the browser asks for the menu as well, already prevented.
 */
const pressedByMenu = (onLongPress: NonNullable<PressableProps['onLongPress']>) => ({
  onContextMenu(event: MouseEvent) {
    if (event.defaultPrevented) return;
    event.preventDefault();
    onLongPress(event as never);
  },
});

/**
 * A tap does nothing on it, but a long press does: `disabled` would end both, and react-native-web
 * tells of nothing else.
 */
const markDisabled = (node: unknown) =>
  (node as HTMLElement | null)?.setAttribute('aria-disabled', 'true');
const markEnabled = (node: unknown) =>
  (node as HTMLElement | null)?.removeAttribute('aria-disabled');

function outset(slop: number | Insets) {
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof slop === 'number' ? { top: slop, right: slop, bottom: slop, left: slop } : slop;
  return { top: -top, right: -right, bottom: -bottom, left: -left };
}
