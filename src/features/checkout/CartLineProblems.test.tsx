/*
 * Covers the change from a warning about a cart line to the alert that the last press was refused
 * because of it.
 */
import { render, screen } from '@testing-library/react-native';
import { productId } from '#demo/seed/catalog';
import { shift } from '#tests/checkoutShift';
import { CartLineProblems } from './CartLineProblems';

it('a press that was refused for a dish changes what people had read of it before', async () => {
  // Without its product, the dish in the cart becomes a problem.
  shift.demo.state.products.delete(productId('Barros Luco'));
  render(<CartLineProblems error={null} />, { wrapper: shift.wrapper });
  expect(await screen.findByText('Barros Luco')).toBeVisible();
  screen.rerender(<CartLineProblems error="Barros Luco: no disponible acá" />);
  expect(screen.getByText('No se aceptó: Barros Luco')).toBeVisible();
});
