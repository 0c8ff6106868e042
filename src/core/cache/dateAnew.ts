import type { QueryClient } from '@tanstack/react-query';

/**
 * After the device's clock was set by so many milliseconds, what was read before could be from the future, and would
 * count as fresh until the clock has caught up. It keeps its age, and what screens show is read once more.
 */
export function dateAnew(client: QueryClient, change: number, wrongSince: number) {
  const before = Date.now() - change;
  // The device may have kept something from a time that its clock had not reached yet.
  const dated = (time: number) => (time > wrongSince && time <= before ? time + change : time);
  for (const query of client.getQueryCache().getAll()) {
    const { dataUpdatedAt, errorUpdatedAt } = query.state;
    query.setState({
      dataUpdatedAt: dated(dataUpdatedAt),
      errorUpdatedAt: dated(errorUpdatedAt),
    });
  }
  void client.refetchQueries({ type: 'active' }, { cancelRefetch: false });
}
