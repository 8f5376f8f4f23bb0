/*
 * Offers two ways to hand over a photo, a drop or the device's file chooser, and sends both
 * through handlePhotoFile, which checks the file name, scales the picture and then calls
 * onFileChange. The dashed area and the button both open the same hidden file input. The only
 * state is whether something is being dragged above, and it just colours the border.
 */
import AddPhoto from '@mui/icons-material/AddAPhotoOutlined';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Typography from '@mui/material/Typography';
import { type DragEvent, type ReactElement, useRef, useState } from 'react';
import { page } from '../../../theme';
import { handlePhotoFile, type PhotoResult } from './handle-photo-file';

interface PhotoDropzoneProps {
  dropText?: string;
  dropTextSmall?: string;
  onFileChange?(photo: PhotoResult): void;
}

/** Takes a photo that is dropped on it or chosen on the device. */
export function PhotoDropzone({
  dropText = 'Drag and drop a photo here, or browse your device below.',
  dropTextSmall = 'Accepts jpg/jpeg, png, or gif format.',
  onFileChange = console.log,
}: PhotoDropzoneProps): ReactElement {
  const input = useRef<HTMLInputElement>(null);
  const [isOver, setIsOver] = useState(false);
  const browse = (): void => input.current?.click();

  const drag = (over: boolean) => (event: DragEvent) => {
    // Browsers refuse a drop unless dragover is cancelled, and would open the dropped file
    // themselves if the drop were not.
    event.preventDefault();
    setIsOver(over);
  };
  const drop = (event: DragEvent): void => {
    drag(false)(event);
    // The dropped files are wrapped to look like an input's event. Clearing target.value then
    // touches only this throwaway object.
    void handlePhotoFile({ target: { files: event.dataTransfer.files } }, onFileChange);
  };

  const area = {
    display: 'grid',
    justifyItems: 'center',
    gap: 1,
    mb: 2,
    p: 3,
    border: '2px dashed',
    borderColor: isOver ? 'primary.main' : page.edge,
    borderRadius: 1,
    textAlign: 'center',
    cursor: 'pointer',
  };
  return (
    <div>
      <input
        ref={input}
        type="file"
        accept=".jpg,.jpeg,.png,.gif"
        hidden
        onChange={({ target }) => void handlePhotoFile({ target }, onFileChange)}
      />
      <Box
        sx={area}
        onClick={browse}
        onDragOver={drag(true)}
        onDragLeave={drag(false)}
        onDrop={drop}
      >
        <AddPhoto />
        <span>{dropText}</span>
        <Typography variant="caption">{dropTextSmall}</Typography>
      </Box>
      <Button variant="contained" onClick={browse}>
        Browse
      </Button>
    </div>
  );
}
