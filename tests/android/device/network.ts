/*
 * Sends the app's requests through Node's HTTP client and reports on them with the events that
 * React Native's networking expects. Sending returns nothing of use: the answer comes as events
 * that carry the request's id. Binary content stays here in a map, and the app holds just an id,
 * an offset and a size. The connection is asked about when a request starts, so going offline
 * doesn't stop one that is under way.
 */
import { request } from 'node:http';
import type { Emit } from './systemModules';

const CONNECTED = {
  type: 'wifi',
  isConnected: true,
  isInternetReachable: true,
  details: {},
};
const DISCONNECTED = {
  type: 'none',
  isConnected: false,
  isInternetReachable: false,
  details: null,
};

type Body = { string?: string; blob?: { blobId: string } };
type Blob = { blobId: string; offset: number; size: number };

/** The state of the Wi-Fi, and the modules through which the app's requests leave. */
export function createNetwork(isOnline: () => boolean, emit: Emit) {
  const blobs = new Map<string, Buffer>();
  let underWay = 0;
  const state = () => (isOnline() ? CONNECTED : DISCONNECTED);

  function send(
    method: string,
    url: string,
    id: number,
    headers: [string, string][],
    body: Body | null,
    answersWith: 'text' | 'blob' | 'base64',
  ) {
    // The socket always waits for news.
    const isLoading = url.includes('/socket.io/') ? 0 : 1;
    // The same amount is taken off at the end. A socket adds 0, as its open request would
    // otherwise keep the app loading for good.
    underWay += isLoading;
    // Null means success. A path that didn't come through here would leave the count too high, and
    // waiting for a quiet screen would never end.
    const end = (failure: string | null) => {
      underWay -= isLoading;
      emit('didCompleteNetworkResponse', [id, failure, false]);
    };
    // Delayed so that the failure arrives after sendRequest has returned, as it does with a real
    // connection.
    if (!isOnline()) return void setTimeout(() => end('Unable to resolve host'));
    const call = request(url, { method, headers: Object.fromEntries(headers) }, async (answer) => {
      const parts: Buffer[] = [];
      try {
        for await (const part of answer) parts.push(part);
      } catch {
        return end('unexpected end of stream');
      }
      const content = Buffer.concat(parts);
      const answered = Object.entries(answer.headers).map(([name, value]) => [name, `${value}`]);
      const { statusCode } = answer;
      // The order matters: status and headers, then the content, then the end, after which the app
      // takes the request as complete.
      emit('didReceiveNetworkResponse', [id, statusCode, Object.fromEntries(answered), url]);
      emit('didReceiveNetworkData', [id, contentAs(answersWith, content)]);
      end(null);
    });
    call.on('error', ({ message }) => end(message));
    call.end(body?.blob ? blobs.get(body.blob.blobId) : body?.string);
  }

  function contentAs(form: 'text' | 'blob' | 'base64', content: Buffer) {
    if (form !== 'blob') return content.toString(form === 'text' ? 'utf8' : form);
    // The ids run 0, 1, 2 and stay unique because no blob is ever removed; with removal, the size
    // could give one out twice.
    const blobId = `${blobs.size}`;
    blobs.set(blobId, content);
    return { blobId, offset: 0, size: content.length };
  }

  // An offset of 10 and a size of 5 give bytes 10 to 14. An unknown id reads as empty.
  const read = ({ blobId, offset, size }: Blob) =>
    blobs.get(blobId)?.subarray(offset, offset + size) ?? Buffer.alloc(0);

  return {
    modules: {
      Networking: { sendRequest: send },
      FileReaderModule: {
        readAsText: async (blob: Blob) => read(blob).toString(),
        readAsDataURL: async (blob: Blob) => `data:;base64,${read(blob).toString('base64')}`,
      },
      RNCNetInfo: { getCurrentState: async () => state() },
    },
    isLoading: () => underWay > 0,
    // Reads the state at the moment of the call, so the caller has to switch the connection first.
    tellState: () => emit('netInfo.networkStatusDidChange', state()),
  };
}
