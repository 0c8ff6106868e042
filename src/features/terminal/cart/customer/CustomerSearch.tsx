/*
 * Searches customers by free text and offers what can be done with the outcome: pick one, take the
 * current one off the sale, retry a failed search, or go on to create a new one. The text belongs
 * to the caller, while the id of the current customer comes from the order store and the right to
 * create from the permissions. Failure, loading, an empty outcome and a list exclude one another,
 * so one of them shows at a time.
 */
import UserPlus from 'lucide-react-native/icons/user-plus';
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { useSearchCustomers } from '@/domain/guests/customers/customerQueries';
import type { Customer } from '@/domain/guests/customers/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Button, SearchField, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { CustomerResult } from './CustomerResult';

type CustomerSearchProps = {
  search: string;
  onSearch: (text: string) => void;
  /** Nobody, to take the customer off the sale. */
  onPick: (customer: Customer | null) => void;
  onCreate: () => void;
};

export function CustomerSearch({ search, onSearch, onPick, onCreate }: CustomerSearchProps) {
  const appColor = useAppColor();
  // Decides both whether the line for removing the customer appears and which result is marked as
  // current.
  const currentId = useActiveOrderStore((cart) => cart.customerId);
  const mayCreate = useCan('CUSTOMERS_MANAGE');
  const { data, isLoading, isLoadingError, refetch } = useSearchCustomers(search);
  // Without data the list is empty, which by itself does not tell a running search from one
  // without matches; isLoading is passed on for that.
  const results = data?.items ?? [];
  // The retry line takes the place of the results, while removing and creating stay available even
  // when the search fails.
  return (
    <>
      <SearchField
        accessibilityLabel="Buscar cliente"
        placeholder="Buscar por nombre, email, teléfono o RUT"
        autoCapitalize="none"
        focusColor={appColor}
        clearLabel="Borrar búsqueda"
        // The placeholder has to fit on a narrow phone.
        inputStyle={!search && styles.unused}
        value={search}
        onChangeText={onSearch}
      />
      {currentId ? (
        <Pressable
          role="button"
          aria-label="Quitar cliente"
          onPress={() => onPick(null)}
          style={({ pressed }) => [styles.line, pressed && styles.pressed]}
        >
          <Text tone="danger" style={styles.strong}>
            Quitar cliente de la venta
          </Text>
        </Pressable>
      ) : null}
      {isLoadingError ? (
        <Pressable
          role="button"
          onPress={() => void refetch()}
          style={({ pressed }) => [styles.line, pressed && styles.pressed]}
        >
          <Text aria-live="polite" style={{ color: colors.warning }}>
            No se pudo buscar. Tocá para reintentar.
          </Text>
        </Pressable>
      ) : (
        <Results
          isLoading={isLoading}
          results={results}
          emptyText={emptyText(search.trim() !== '', mayCreate)}
          currentId={currentId}
          onPick={onPick}
        />
      )}
      {mayCreate ? (
        <Button
          title="Crear cliente nuevo"
          variant="secondary"
          leading={<UserPlus size={18} color={colors.text} />}
          onPress={onCreate}
        />
      ) : null}
    </>
  );
}

type ResultsProps = {
  isLoading: boolean;
  results: readonly Customer[];
  emptyText: string;
  currentId: string | null;
  /**
   * Narrower than the picker's own callback: a result hands over a customer, and null comes only
   * from the line that removes one.
   */
  onPick: (customer: Customer) => void;
};

function Results({ isLoading, results, emptyText, currentId, onPick }: ResultsProps) {
  // Loading is checked before the empty text is used, so a search that is still running does not
  // claim that there are no results.
  if (isLoading || results.length === 0) {
    return (
      <Text tone="muted" aria-live="polite" style={styles.notice}>
        {isLoading ? 'Buscando…' : emptyText}
      </Text>
    );
  }
  return results.map((customer) => (
    <CustomerResult
      key={customer.id}
      customer={customer}
      isCurrent={customer.id === currentId}
      onPress={() => onPick(customer)}
    />
  ));
}

/**
 * Chooses the hint for an empty list. The caller trims the text first, so a search of only spaces
 * counts as none and asks for typing instead of reporting no results. Creating is mentioned only
 * to those who have the button for it.
 */
function emptyText(isSearch: boolean, mayCreate: boolean) {
  if (!mayCreate) return isSearch ? 'Sin resultados.' : 'Escribí para buscar.';
  return isSearch
    ? 'Sin resultados. Podés crearlo abajo.'
    : 'Escribí para buscar, o creá uno nuevo.';
}

const styles = StyleSheet.create({
  unused: { paddingRight: space.sm, fontSize: font.size.sm },
  line: { minHeight: 44, justifyContent: 'center' },
  strong: { fontWeight: font.weight.medium },
  notice: { paddingVertical: space.lg, textAlign: 'center' },
  pressed: { opacity: 0.7 },
});
