/*
 * Holds a realtime connection while there is both a screen id and a token, and reports whether it
 * is live. Orders don't pass through here: connecting and change events only have catchUp see to
 * the cached board. A change of screen or token closes the connection and opens another.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { kdsKeys } from '@/core/cache/queryKeys';
import { createRealtimeSocket } from '@/domain/live/realtime/createRealtimeSocket';
import { REALTIME_EVENTS } from '@/domain/live/realtime/realtimeEvents';
import { realtimeAddress } from '@/domain/live/realtime/socket';

type DisplayRealtime = {
  screenId: string;
  /** Without one there is no connection. */
  displayToken: string;
  /** The server takes this token no more. */
  onRefused: () => void;
};

/** The display's own connection: it knows the station, and nobody who is signed in. */
export function useDisplayRealtime({ screenId, displayToken, onRefused }: DisplayRealtime) {
  const client = useQueryClient();
  const [live, setLive] = useState(false);
  // Reaches the latest onRefused without making it a dependency, so a new callback doesn't reopen
  // the connection.
  const refuse = useEffectEvent(onRefused);
  useEffect(() => {
    if (!screenId || !displayToken) return;
    const readBoard = () => catchUp(client, kdsKeys.customerBoard(screenId));
    const socket = createRealtimeSocket({
      address: realtimeAddress(),
      getAuth: () => ({ displayToken }),
      onRefused: () => refuse(),
    });
    const close = () => {
      socket.close();
      setLive(false);
    };
    // Changes made while the line was down brought no event here, hence the reading on connecting
    // too.
    socket.on('connect', () => {
      setLive(true);
      readBoard();
    });
    socket.on('disconnect', () => setLive(false));
    // Closes before reporting; a renewed token comes back as displayToken and runs the effect
    // again.
    socket.on('auth_error', () => {
      close();
      refuse();
    });
    socket.on(REALTIME_EVENTS.KDS_DISPLAY_CHANGED, readBoard);
    socket.connect();
    return close;
  }, [client, screenId, displayToken]);
  return { live };
}
