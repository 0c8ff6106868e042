import { type GestureResponderEvent, StyleSheet, View, type ViewProps } from 'react-native';

type TouchPadProps = ViewProps & {
  disabled: boolean;
  /** Called when a finger comes down and on every move, with its place in the pad. */
  onTouch: (x: number, y: number, isStart: boolean) => void;
};

/** Keeps a finger until it lifts: neither a list nor a sheet around it scrolls away with it. */
export function TouchPad({ disabled, onTouch, style, ...rest }: TouchPadProps) {
  const report = ({ nativeEvent }: GestureResponderEvent, isStart: boolean) =>
    onTouch(nativeEvent.locationX, nativeEvent.locationY, isStart);
  return (
    <View
      {...rest}
      style={[styles.pad, HELD, style]}
      onStartShouldSetResponder={() => !disabled}
      onResponderTerminationRequest={() => false}
      onResponderGrant={(event) => {
        report(event, true);
        // Android's own scroll views stay out of it too.
        return true;
      }}
      onResponderMove={(event) => report(event, false)}
    />
  );
}

/** The same for a browser, which would scroll or select by itself. */
const HELD = { touchAction: 'none', userSelect: 'none' } as ViewProps['style'];

const styles = StyleSheet.create({ pad: { pointerEvents: 'box-only' } });
