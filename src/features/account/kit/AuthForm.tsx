import type { ReactNode } from 'react';
import { View } from 'react-native';
import { authStyles } from './authStyles';

export type AuthFormProps = {
  children: ReactNode;
  /** For password managers that send the form themselves; the fields and the button do so too. */
  onSubmit: () => void;
};

/** Keeps fields together that belong to one sign-in, so that they are filled and stored as one. */
export function AuthForm({ children }: AuthFormProps) {
  return <View style={authStyles.body}>{children}</View>;
}
