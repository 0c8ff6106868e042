/*
 * Turns a notice and a server error into callouts within one alert region. Both can show at once,
 * the notice first, and with neither nothing is rendered.
 */
import { View } from 'react-native';
import { Callout } from '@/ui';
import { space } from '@/ui/tokens';
import type { Problem } from '../productProblems';

type FormProblemsProps = {
  notice: Problem | null;
  /** What the server refused. */
  error: string | null;
};

/** Stands above the fields, where it is in sight however long the form is. */
export function FormProblems({ notice, error }: FormProblemsProps) {
  if (!notice && !error) return null;
  return (
    <View role="alert" aria-live="polite" style={{ gap: space.md }}>
      {notice ? <Callout {...LOOKS[notice.about]} description={notice.text} /> : null}
      {error ? <Callout {...LOOKS.rules} description={error} /> : null}
    </View>
  );
}

const PRODUCT = { variant: 'danger', title: 'Revisá el producto' } as const;

/**
 * Looked up by notice.about, so each kind of problem needs an entry. A server error carries no
 * kind and takes the rules look.
 */
const LOOKS = {
  name: PRODUCT,
  type: { variant: 'warning', title: 'Tipo de producto' },
  price: { variant: 'danger', title: 'Falta el precio' },
  stock: { variant: 'warning', title: 'Revisá las existencias' },
  rules: PRODUCT,
} as const;
