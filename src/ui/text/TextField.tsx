/*
 * Draws an input with its label above and its error below, and connects it with the form, the
 * access scope and the notices around it. Typed text passes through `handlers`, which note it
 * before the caller hears of it; Enter reaches the caller only if no unread number holds it back.
 * Whether the field has the focus is kept in state, and decides its look, the room kept clear for
 * it and the guard of a PIN. The caller's props are spread before the field's own handlers, so
 * they cannot replace them.
 */
import { type ComponentProps, type Ref, useId, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, TextInput, type TextStyle, View } from 'react-native';
import Animated, { type CSSTransitionProperties } from 'react-native-reanimated';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import { modality } from '@/platform/modality';
import { useAppColor, useAppControlColors } from '../appColor';
import { useShowUnread } from '../money/unreadNumbers';
import { NoCodes } from '../scanner/NoCodes';
import { useTypedOnly } from '../scanner/useTypedOnly';
import { useTypedText } from '../sheet/typedWork';
import { useFieldProblem } from '../sheet/useFieldProblem';
import { useKeptClear } from '../toast/keptClear';
import { useJob } from '../toast/useJob';
import { colors, font, radius, space } from '../tokens';
import { FieldError } from './FieldError';
import { fontFace } from './fontFace';
import { selectedOnFocus } from './selectedOnFocus';
import { Text } from './Text';

export type TextFieldProps = ComponentProps<typeof TextInput> & {
  ref?: Ref<TextInput>;
  label?: string;
  /** Shown under the field, which also takes its error look. */
  error?: string;
  /** Without it the field follows the access scope around it. */
  editable?: boolean;
  /**
   * Left out, the field has no resting border where the primary control colour is the catalog's;
   * `false` asks for one even there. Focus or an error draws the border in any case.
   */
  borderless?: boolean;
  /** People have gone on from here. A call, a question or another window only interrupts them. */
  onLeave?: () => void;
};

/**
 * Only an animated component takes the transition in `FOCUS_BLEND`.
 */
const AnimatedInput = Animated.createAnimatedComponent(TextInput);

export function TextField({
  ref,
  label,
  error: ownError,
  editable,
  borderless,
  style,
  selectTextOnFocus,
  onFocus,
  onBlur,
  onLeave,
  onSubmitEditing,
  onChangeText,
  ...rest
}: TextFieldProps) {
  const appColor = useAppColor();
  const isCatalog = useAppControlColors().primary === colors.catalogAction;
  const isReadOnly = useIsReadOnly();
  const [focused, setFocused] = useState(false);
  const view = useKeptClear(focused);
  const job = useJob();
  const showUnread = useShowUnread();
  const noteTyped = useTypedText(rest.value);
  const fieldRef = useRef<TextInput>(null);
  // The field needs a ref of its own for `useFieldProblem`, so the caller's ref is given the same
  // input.
  useImperativeHandle(ref, () => fieldRef.current as TextInput);
  const refused = useFieldProblem({ label, value: rest.value, fieldRef });
  // The caller's error goes before the form's refusal. An empty string counts as none and lets the
  // refusal show.
  const error = ownError || refused;
  const errorId = useId();
  const isPin = rest.secureTextEntry && rest.keyboardType === 'number-pad';
  const hasRestingBorder = Boolean(error) || !(borderless ?? isCatalog);
  // A style may be a nested list, and its border colour, font family and weight are needed one by
  // one below.
  const own = StyleSheet.flatten(style);
  // An error outdoes the focus. With neither, the colour is left to the caller's style and then to
  // the default border.
  const stateColor = error ? colors.danger : focused ? appColor : undefined;
  const focus: TextFieldProps['onFocus'] = (event) => {
    setFocused(true);
    onFocus?.(event);
  };
  // `showUnread` answers true when a number somewhere in the form cannot be read, and then the
  // caller's handler is not called. The "Nota" field in the tests is stopped this way.
  const submit: TextFieldProps['onSubmitEditing'] = (event) => {
    job.begin('Enter');
    if (!showUnread()) onSubmitEditing?.(event);
  };
  // Without a handler from the caller, `onSubmitEditing` stays undefined rather than becoming a
  // function that submits nothing.
  const handlers = {
    onChangeText(text: string) {
      noteTyped(text);
      onChangeText?.(text);
    },
    onSubmitEditing: onSubmitEditing && submit,
  };
  // It gets the props with the handlers already laid over them, and what it returns is spread
  // last, so it can stand in front of both.
  const typing = useTypedOnly({ ...rest, ...handlers });
  return (
    <View ref={view} style={styles.field}>
      {label ? (
        <Text variant="label" tone="muted" style={styles.aside}>
          {label}
        </Text>
      ) : null}
      <AnimatedInput
        ref={fieldRef}
        accessibilityLabel={label}
        aria-invalid={Boolean(error)}
        aria-describedby={error && errorId}
        accessibilityHint={error}
        placeholderTextColor={colors.textFaint}
        selectionColor={appColor}
        cursorColor={appColor}
        keyboardAppearance="dark"
        maxFontSizeMultiplier={1.8}
        // The name under which a browser knows that the field keeps its focus.
        blurOnSubmit={rest.submitBehavior && rest.submitBehavior !== 'submit'}
        {...rest}
        {...handlers}
        {...typing}
        editable={editable ?? !isReadOnly}
        {...(selectTextOnFocus ? selectedOnFocus(focus) : { onFocus: focus })}
        onBlur={(event) => {
          setFocused(false);
          onBlur?.(event);
          // `onBlur` hears of every blur, `onLeave` only of one that is no interruption. What
          // should happen once somebody is done with the field belongs in `onLeave`.
          if (!modality.isInterrupted(event)) onLeave?.();
        }}
        style={[
          styles.input,
          rest.multiline && styles.multiline,
          FOCUS_BLEND,
          {
            borderWidth: hasRestingBorder || focused ? 1 : 0,
            backgroundColor: focused ? colors.fieldFocus : colors.field,
          },
          style,
          { borderColor: stateColor ?? own?.borderColor ?? colors.border },
          !own?.fontFamily && fontFace(own?.fontWeight),
        ]}
      />
      {/* Nobody would see the digits that fill it, and why the right ones are refused. */}
      {isPin && focused ? <NoCodes /> : null}
      <FieldError id={errorId} text={error} />
    </View>
  );
}

/**
 * These are the styles that focus and errors change. Another one would jump unless it is named
 * here, too.
 */
const FOCUS_BLEND: CSSTransitionProperties = {
  transitionProperty: ['borderWidth', 'borderColor', 'backgroundColor'],
  transitionDuration: 160,
  transitionTimingFunction: 'linear',
};

/** A browser that scrolls to the field shows its label, too. */
const BELOW_LABEL = { scrollMarginTop: 24 } as TextStyle;

/**
 * The height is a minimum, so that enlarged text and several lines can make the field taller.
 */
const styles = StyleSheet.create({
  field: { gap: space.xs },
  aside: { marginLeft: 2 },
  input: {
    minHeight: 52,
    borderRadius: radius.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    fontSize: font.size.md,
    color: colors.text,
    // The border shows the focus; a browser would draw its own ring around it.
    outlineStyle: 'solid',
    outlineWidth: 0,
    ...BELOW_LABEL,
  },
  // Android would centre the lines.
  multiline: { textAlignVertical: 'top' },
});
