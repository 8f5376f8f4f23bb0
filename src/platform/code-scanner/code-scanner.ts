import { keepFromPage } from '../dialogs';
import { Camera } from './camera';
import './code-scanner.css';
import { codeReader, firstCode } from './read-code';

/** The phone's own scanner of bar codes and QR codes. A test puts its own function in place. */
export const codeScanner = {
  /**
   * The text of the code that somebody holds in front of the camera; nothing when they leave. Rejects
   * when there is no camera to be had; the error's text is for them. A second tap opens no second one.
   */
  async scan(): Promise<string | undefined> {
    if (document.querySelector('.code-scanner')) return undefined;
    const view = openView();
    const left = new AbortController();
    const leaving = new Promise<undefined>((leave) => {
      view.addEventListener('close', () => {
        left.abort();
        leave(undefined);
      });
    });
    const camera = new Camera(view.querySelector('video') as HTMLVideoElement);
    offerControls(view, camera);
    try {
      // Nobody has to sit out a slow line, or the question whether the app may use the camera.
      const started = await Promise.race([Promise.all([codeReader(), camera.open()]), leaving]);
      return started && (await firstCode(started[0], camera.video, left.signal));
    } finally {
      camera.close();
      view.close();
      view.remove();
    }
  },
};

function openView(): HTMLDialogElement {
  const view = document.createElement('dialog');
  view.className = 'code-scanner';
  view.ariaLabel = 'Scan a code';
  view.innerHTML = `<video autoplay muted playsinline></video>
    <div><p>Hold the code inside the frame</p></div>
    <form method="dialog">
      <button>Cancel</button>
      <button type="button" name="flip" disabled>Flip camera</button>
      <button type="button" name="torch" disabled>Torch</button>
    </form>`;
  keepFromPage(view);
  document.body.append(view);
  view.showModal();
  return view;
}

/** What the camera can do is known once it is running. */
function offerControls(view: HTMLElement, camera: Camera): void {
  const [flip, torch] = ['flip', 'torch'].map((name) =>
    view.querySelector<HTMLButtonElement>(`[name=${name}]`),
  ) as [HTMLButtonElement, HTMLButtonElement];
  camera.video.addEventListener('playing', () => {
    torch.ariaPressed = 'false';
    torch.disabled = !camera.hasTorch;
    flip.disabled = !camera.hasOtherSide;
  });
  flip.addEventListener('click', () => {
    // Until the other camera is running. A further one would stay on for good.
    flip.disabled = true;
    void camera.flip();
  });
  torch.addEventListener('click', async () => {
    const isLit = torch.ariaPressed !== 'true';
    await camera.light(isLit);
    torch.ariaPressed = String(isLit);
  });
}
