import type { TextInputProps } from 'react-native';

type OnFocus = NonNullable<TextInputProps['onFocus']>;

/** For a field whose text gives way to the first key. */
export const selectedOnFocus = (onFocus: OnFocus): TextInputProps => ({
  selectTextOnFocus: true,
  onFocus,
});
