import { useQuery } from '@tanstack/react-query';
import type { Fields } from '../../host-page';
import { sendCommand } from '../../network/answers';
import { createGlobalPayload } from '../../network/payloads';

const ASK_AGAIN_AFTER = 30_000;

/**
 * What the company server has switched on; an answer counts for ten seconds. Until there is one that
 * is no refusal, the server is asked again and again.
 */
export default function useEnvironmentFlag(flag: string | readonly string[]): {
  data: Fields | undefined;
  error: Error | null;
  isLoading: boolean;
} {
  const { data, error, isLoading } = useQuery({
    queryKey: ['environmentFlag', flag],
    queryFn: () =>
      sendCommand<Fields>('/', createGlobalPayload('system', 'environmentFlag', { flag })),
    // The command has been repeated by then.
    retry: false,
    staleTime: 10_000,
    refetchInterval: ({ state }) => (state.data && !state.data.error ? false : ASK_AGAIN_AFTER),
  });
  return { data, error, isLoading };
}
