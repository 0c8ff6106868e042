import { useLineProblems } from '@/domain/sales/cart/line-problems/useLineProblems';
import { Callout } from '@/ui';

/** Which lines of the cart would be refused, for a sheet that covers them. */
export function CartLineProblems() {
  const problems = useLineProblems();
  const [first, ...others] = problems;
  if (!first) return null;
  if (others.length === 0) {
    return <Callout variant="warning" title={first.name} description={first.text} />;
  }
  return (
    <Callout
      variant="warning"
      title="Revisá el carrito antes de seguir"
      description={`Cambió lo que se puede vender de ${problems.map(({ name }) => name).join(', ')}.`}
    />
  );
}
