import { space } from '@/ui/tokens';
import type { AuthFormProps } from './AuthForm';

/** Browsers fill a field in a light colour of their own. A change that never gets far hides it. */
const KEEP_DARK = `input:-webkit-autofill {
  transition: background-color 1000000s, color 1000000s;
}`;

export function AuthForm({ children, onSubmit }: AuthFormProps) {
  return (
    <form
      noValidate
      style={{ display: 'flex', flexDirection: 'column', gap: space.md }}
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      <style href="auth-form" precedence="default">
        {KEEP_DARK}
      </style>
      {children}
    </form>
  );
}
