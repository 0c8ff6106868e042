import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { ChipGroup } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import type { ReservationDayState } from '../useReservationDay';

const EARLIER = { value: 'earlier', label: 'Anteriores', icon: ChevronLeft };
const LATER = { value: 'later', label: 'Siguientes', icon: ChevronRight };

/** The days to choose from, with how many reservations each has, and the way to those before. */
export function DayChips({ day }: { day: ReservationDayState }) {
  const days = day.dayOptions.map(({ iso, label }) => {
    const count = day.conteoPorDia.get(iso);
    return { value: iso, label: count ? `${label} · ${count}` : label };
  });
  function choose(value: string) {
    if (value === EARLIER.value) day.showEarlierDays();
    else if (value === LATER.value) day.showLaterDays();
    else day.setDate(value);
  }
  return (
    // A count widens its chip, and moves those after it.
    <SettlingRows order={days.map(({ label }) => label).join()}>
      <ChipGroup
        // Other days open at the chosen one.
        key={day.firstDay}
        layout="horizontal"
        value={day.date}
        options={[EARLIER, ...days, ...(day.isInPast ? [LATER] : [])]}
        onChange={choose}
      />
    </SettlingRows>
  );
}
