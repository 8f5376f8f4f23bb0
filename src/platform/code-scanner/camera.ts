import { openCaptureDevice } from '../capture-device';

type Side = 'environment' | 'user';

/** What a camera of the phone sees, as a video. */
export class Camera {
  #side: Side = 'environment';
  #track: MediaStreamTrack | undefined;
  #isClosed = false;

  constructor(readonly video: HTMLVideoElement) {}

  async open(side: Side = this.#side): Promise<void> {
    const size = { width: { ideal: 1280 }, height: { ideal: 720 } };
    const stream = await openCaptureDevice('camera', { video: { facingMode: side, ...size } });
    this.#side = side;
    this.#track = stream.getVideoTracks()[0];
    // Somebody may have left while the camera was starting.
    if (this.#isClosed) this.#track?.stop();
    else this.video.srcObject = stream;
  }

  /** Cameras that don't know which way they look are those of a computer. */
  get hasOtherSide(): boolean {
    return this.#track?.getSettings().facingMode !== undefined;
  }

  /** Some phones can use one camera at a time, so the one ends before the other begins. */
  async flip(): Promise<void> {
    const before = this.#side;
    this.#track?.stop();
    await this.open(before === 'user' ? 'environment' : 'user').catch(() => this.open(before));
  }

  get hasTorch(): boolean {
    const abilities: MediaTrackCapabilities & { torch?: boolean } =
      this.#track?.getCapabilities?.() ?? {};
    return abilities.torch === true;
  }

  async light(torch: boolean): Promise<void> {
    const wish: MediaTrackConstraintSet & { torch: boolean } = { torch };
    await this.#track?.applyConstraints({ advanced: [wish] });
  }

  close(): void {
    this.#isClosed = true;
    this.#track?.stop();
  }
}
