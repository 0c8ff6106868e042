/*
 * Lists the store's reviews by state and lets those with the right permission publish them or take
 * them off. The chosen chip sets the published filter of the query, whose loaded rows feed both
 * the list and the line of figures above it. A press on a row goes through a runner shared by the
 * whole page, so while one change is under way the buttons of all rows are disabled.
 */
import Star from 'lucide-react-native/icons/star';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { formatQuantity } from '@/core/text/quantity';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { ListPage } from '@/shell/pages/ListPage';
import { AnimatedListItem, ChipGroup } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { ReviewRow } from './components/ReviewRow';
import { useAdminReviews, useModerateReview } from './reviewQueries';
import { promedioEstrellas, type StoreReview } from './reviews';

/**
 * Undefined asks for both states, while false asks for the unpublished ones; the two must not be
 * mixed up. The chips follow the order of these keys.
 */
const FILTERS = {
  PENDIENTES: { label: 'Pendientes', published: false },
  PUBLICADAS: { label: 'Publicadas', published: true },
  TODAS: { label: 'Todas', published: undefined },
} as const;

type Filter = keyof typeof FILTERS;

const OPTIONS = (Object.keys(FILTERS) as Filter[]).map((value) => ({
  value,
  label: FILTERS[value].label,
}));

/** Those further down come into sight one by one, and must not wait for their turn. */
const FIRST_SIGHT = 6;

export function ReviewsPage() {
  const [filter, setFilter] = useState<Filter>('PENDIENTES');
  const query = useAdminReviews({ published: FILTERS[filter].published });
  // Without this permission the rows get no handler, and so show no button.
  const mayModerate = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  const { mutateAsync: moderate } = useModerateReview();
  const { run, isRunning } = useOneAtATime();
  const { items: reviews = [], meta } = query.data ?? {};
  // Sends the opposite of the state the row shows now.
  const change = ({ id, isPublished }: StoreReview) =>
    // Why it failed is told where it is sent.
    void run(() => moderate({ id, isPublished: !isPublished })).catch(() => undefined);
  return (
    <ListPage
      title="Reseñas"
      summary={summaryOf(reviews, meta?.total || undefined)}
      filters={<ChipGroup label="Estado" value={filter} options={OPTIONS} onChange={setFilter} />}
      query={query}
      rows={reviews}
      separator="fullLine"
      renderRow={(review) => (
        <AnimatedListItem index={reviews.indexOf(review) % FIRST_SIGHT}>
          <SettlingRows order={reviews}>
            <ReviewRow
              review={review}
              isBusy={isRunning}
              onModerate={mayModerate ? () => change(review) : undefined}
            />
          </SettlingRows>
        </AnimatedListItem>
      )}
      errorLabel="No se pudieron cargar las reseñas."
      emptyIcon={Star}
      emptyLabel={filter === 'PENDIENTES' ? NOTHING_PENDING : NO_REVIEWS}
    />
  );
}

const NOTHING_PENDING =
  'No hay reseñas esperando aprobación. Cuando un cliente deje una, aparece acá antes de verse en tu tienda.';
const NO_REVIEWS =
  'Todavía no hay reseñas. Sólo pueden reseñar clientes que compraron el producto.';

/**
 * A total of 0 stands for one the service didn't tell, so the page passes undefined and the number
 * of loaded reviews takes its place. With 100 loaded, a told total of 250 reads "100 de 250";
 * without one it reads "100".
 */
function summaryOf(reviews: readonly StoreReview[], total = reviews.length) {
  const average = promedioEstrellas(reviews);
  if (average === null) return 'Nada se publica sin tu aprobación';
  // The average is that of the reviews in the list, which may go on.
  const counts = total > reviews.length ? [reviews.length, total] : [total];
  return `Promedio visible: ${formatQuantity(average)} ★ · ${counts.map(formatQuantity).join(' de ')}`;
}
