import { useLineProblems } from '@/domain/sales/checkout/line-problems/useLineProblems';
import { Callout } from '@/ui';

/** The amount and the button need the rest of a phone's height. */
const NAMED = 3;

/** Which lines of the cart would be refused, for a sheet that covers them, and whether the last press was. */
export function CartLineProblems({ error }: { error: string | null }) {
  const problems = useLineProblems();
  const [first, ...others] = problems;
  if (!first) return null;
  if (isToldOf(problems, error)) {
    return (
      <Callout
        role="alert"
        variant="danger"
        title={`No se aceptó: ${first.name}`}
        description={first.text}
      />
    );
  }
  if (others.length === 0) {
    return <Callout variant="warning" title={first.name} description={first.text} />;
  }
  const all = [...new Set(problems.map(({ name }) => name))];
  const names = all.slice(0, NAMED);
  const rest = all.length - names.length;
  return (
    <Callout
      variant="warning"
      title="Revisá el carrito antes de seguir"
      description={`No se pueden vender así: ${names.join(', ')}${rest > 0 ? ` y ${rest} más` : ''}.`}
    />
  );
}

/** Why the last press failed, unless `CartLineProblems` says it: of a single line, and with the way out. */
export function useOtherProblem(error: string | null): string | null {
  return isToldOf(useLineProblems(), error) ? null : error;
}

const isToldOf = ([line, ...others]: readonly { name: string }[], error: string | null) =>
  line !== undefined && others.length === 0 && error?.includes(line.name) === true;
