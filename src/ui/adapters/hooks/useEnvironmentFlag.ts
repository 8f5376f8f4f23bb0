import { useQuery } from '@tanstack/react-query';
import type { Fields } from '../../host-page';
import { post } from '../../network/http-client';
import { createGlobalPayload } from '../../network/payloads';

/** What the company server has switched on; an answer counts for ten seconds. */
export default function useEnvironmentFlag(flag: string | readonly string[]): {
  data: Fields | undefined;
  error: Error | null;
  isLoading: boolean;
} {
  const { data, error, isLoading } = useQuery({
    queryKey: ['environmentFlag', flag],
    queryFn: () => post<Fields>('/', createGlobalPayload('system', 'environmentFlag', { flag })),
    staleTime: 10_000,
  });
  return { data, error, isLoading };
}
