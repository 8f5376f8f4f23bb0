const page = (title: string, body: string): Response =>
  new Response(
    `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  body { display: grid; gap: 12px; max-width: 480px; margin: 48px auto; padding: 0 16px; font: 18px system-ui; }
  textarea, button { padding: 14px; font: inherit; }
</style>
<h1>${title}</h1>
${body}`,
    { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
  );

/** In place of the support site's guide. */
export const userGuide = (): Response =>
  page('User guide', '<p>Everything about forms, jobs and clients stands here.</p>');

/** Takes a support ticket, and ends at an address that tells the app so. */
export const ticketWizard = (): Response =>
  page(
    'Support ticket',
    `<form action="./sent/"><input type="hidden" name="mobile_close" value="1">
<p><textarea name="words" rows="6" aria-label="What happened?"></textarea></p><button>Send</button></form>`,
  );
