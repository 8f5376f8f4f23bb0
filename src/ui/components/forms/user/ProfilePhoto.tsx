/*
 * Shows a user's current photo with two controls that delete it, and below it a dropzone that is
 * there with or without a photo. Nothing is kept here: a new photo and a removal are both passed
 * to change, and the picture shown follows from the user that comes back in. Of a new photo, the
 * two scaled pictures are passed on and the original is dropped.
 */
import DeleteOutlined from '@mui/icons-material/DeleteOutlined';
import Avatar from '@mui/material/Avatar';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Divider from '@mui/material/Divider';
import IconButton from '@mui/material/IconButton';
import Tooltip from '@mui/material/Tooltip';
import type { ReactElement } from 'react';
import type { AdapterUserDef } from '../../../adapters/types';
import { PhotoDropzone } from '../fields/PhotoDropzone';
import type { ChangeUser } from '../UserFields';

interface ProfilePhotoProps {
  user: AdapterUserDef;
  change: ChangeUser;
}

export function ProfilePhoto({ user, change }: ProfilePhotoProps): ReactElement {
  const { name, base64PhotoSmall: photo } = user;
  // Both sizes go together, since the small one decides whether the photo row is shown and the
  // other would otherwise remain. The resetPhoto member tells a removal apart from a user who
  // simply has no photo.
  const remove = (): void =>
    change({ base64Photo: false, base64PhotoSmall: false, resetPhoto: 'reset' });
  // The avatar falls back to initials if the picture can't be loaded: "Mary Ann Smith" gives MA,
  // and an empty name gives U.
  return (
    <>
      {photo && (
        <Box className="wide" sx={{ display: 'flex', alignItems: 'center', gap: 1 }}>
          <Avatar src={photo} alt={name} sx={{ width: 72, height: 72 }}>
            {initials(name)}
          </Avatar>
          <Tooltip title="Remove current profile photo">
            <IconButton onClick={remove}>
              <DeleteOutlined />
            </IconButton>
          </Tooltip>
          <Button size="small" onClick={remove}>
            Delete photo
          </Button>
        </Box>
      )}
      <Box className="wide">
        <span>Profile photo</span>
        <PhotoDropzone
          onFileChange={({ base64Photo, base64PhotoSmall }) =>
            change({ base64Photo, base64PhotoSmall })
          }
        />
      </Box>
      <Divider className="wide" />
    </>
  );
}

/** Of the first two words. */
const initials = (name = ''): string =>
  name
    .split(' ', 2)
    .map(([first]) => first)
    .join('') || 'U';
