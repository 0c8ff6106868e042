import type { QueryClient } from '@tanstack/react-query';
import type { Jump } from '@/core/dates/deviceClock';

/**
 * After the device's clock was set by so many milliseconds, what was read before could be from the future, and would
 * count as fresh until the clock has caught up. It keeps its age, and what screens show is read once more.
 */
export function dateAnew(client: QueryClient, change: number, undone: Jump) {
  const before = Date.now() - change;
  function dated(time: number) {
    // Nothing was read yet, or the device has kept it from a time that its clock had not reached.
    if (time === 0 || time > before) return time;
    return time > undone.from ? time + change : time + change + undone.by;
  }
  for (const query of client.getQueryCache().getAll()) {
    const { dataUpdatedAt, errorUpdatedAt } = query.state;
    query.setState({
      dataUpdatedAt: dated(dataUpdatedAt),
      errorUpdatedAt: dated(errorUpdatedAt),
    });
  }
  void client.refetchQueries({ type: 'active' }, { cancelRefetch: false });
}
