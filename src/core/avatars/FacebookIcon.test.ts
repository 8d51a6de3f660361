import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { AppConfig } from '#data/Config';
import { settings } from '#data/settings';
import { loadPhoto } from '#engine/photo';
import { LocalStorage } from '#framework/util/LocalStorage';
import { user } from '#testing/TestLogin';
import { TarvelUser } from '#model/TarvelUser';
import { IFacebook } from '#platform/social/IFacebook';
import { TestDevice } from '#testing/TestDevice';
import { headIcon } from './FacebookIcon';

vi.mock('#engine/photo');
vi.mock('#engine/pictures', async (original) => ({
  ...(await original<object>()),
  loadPictures: vi.fn(() => Promise.resolve()),
}));

const loads = new Map<string, (isLoaded?: boolean) => Promise<void>>();
const waitForNextTask = () => new Promise<void>((done) => setTimeout(done));

beforeEach(() => {
  loads.clear();
  Object.assign(settings.playerPhotos, {
    folder: 'https://files.example/tarv/ginicon/',
    hosts: ['faces.example'],
  });
  vi.mocked(loadPhoto).mockImplementation(
    (address) =>
      new Promise((resolve, reject) =>
        loads.set(address, (isLoaded = true) => {
          if (isLoaded) resolve({ label: address, width: 1, height: 1 } as never);
          else reject(new Error('gone'));
          return waitForNextTask();
        }),
      ),
  );
});

afterEach(() => {
  Object.assign(settings.playerPhotos, { folder: '', hosts: [] });
  vi.restoreAllMocks();
});

let lastId = 0;

function createUser(variables: Record<string, unknown>) {
  lastId++;
  const newUser = new TarvelUser();
  newUser.initWithSFSPlayer({ ...user(variables), name: String(lastId) });
  return newUser;
}

function createIcon() {
  const icon = headIcon();
  const photo = vi.fn();
  Object.defineProperty(icon, 'photo', { set: ({ label }: { label: string }) => void photo(label) });
  return { icon, photo, pictureName: () => icon.avatarPicture.frame };
}

it.each([
  [{}, 'avatar/1', null],
  [{ i: '7' }, 'avatar/7', null],
  [{ i: '102' }, 'avatar/201', null],
  [{ i: '999' }, 'avatar/default', null],
  [{ i: 'fox' }, 'avatar/default', null],
  [{ i: '@bo_1-2' }, 'avatar/default', 'https://files.example/tarv/ginicon/bo_1-2.jpg'],
  [{ i: '@../../x' }, 'avatar/default', null],
  [{ i: 'http://faces.example/a.jpg' }, 'avatar/default', 'https://faces.example/a.jpg'],
  [{ i: 'https://spy.example/a.jpg' }, 'avatar/default', null],
  [{ i: '3', ni: 'https://faces.example/new.jpg' }, 'avatar/default', 'https://faces.example/new.jpg'],
])('loads an avatar photo only from an allowed address (avatar data: %j)', (variables, frame, address) => {
  const { icon, pictureName } = createIcon();
  icon.initWithTarvelUser(createUser(variables));
  expect([pictureName(), [...loads.keys()]]).toEqual([frame, address ? [address] : []]);
});

it('shows the photo of the last selected user even if another photo finishes loading later', async () => {
  const { icon, photo, pictureName } = createIcon();
  const [one, two] = ['one', 'two'].map((name) => createUser({ i: `https://faces.example/${name}` }));
  icon.initWithTarvelUser(one!);
  icon.initWithTarvelUser(two!);
  icon.initWithTarvelUser(two!);
  await loads.get('https://faces.example/two')!();
  await loads.get('https://faces.example/one')!();
  expect(new Set(photo.mock.calls.flat())).toEqual(new Set(['https://faces.example/two']));
  icon.initWithTarvelUser(createUser({ i: 'https://faces.example/three' }));
  icon.initWithTarvelUser(createUser({ i: '4' }));
  photo.mockClear();
  await loads.get('https://faces.example/three')!();
  expect([photo.mock.calls, pictureName()]).toEqual([[], 'avatar/4']);
  icon.initWithTarvelUser(one!);
  expect([photo.mock.calls, loads.size]).toEqual([[['https://faces.example/one']], 3]);
});

it('shows the default avatar if a photo cannot be loaded', async () => {
  const log = vi.spyOn(console, 'info').mockImplementation(() => {});
  const { icon, photo, pictureName } = createIcon();
  icon.initWithTarvelUser(createUser({ i: 'https://faces.example/lost' }));
  await loads.get('https://faces.example/lost')!(false);
  expect(log.mock.lastCall).toEqual(['[Warn][FacebookIcon] ', expect.stringContaining('Fail')]);
  expect([photo.mock.calls, pictureName()]).toEqual([[], 'avatar/default']);
});

it("in an app, requests a friend's photo again if the saved one is missing or older than an hour", async () => {
  const device = new TestDevice('Android');
  const requestAddress = vi.spyOn(IFacebook, 'getIconUrl').mockReturnValue();
  const { icon } = createIcon();
  const friend = createUser({ fb: '77' });
  const key = `${LocalStorage.keys.HEAD_ICON_EXPIRE_DATA}77`;
  const showAfter = (age: number) => {
    LocalStorage.saveLocalData(key, Date.now() / 1000 - age);
    icon.initWithTarvelUser(friend);
    return [loads.has('77.jpg'), requestAddress.mock.calls.length];
  };
  expect(showAfter(3599)).toEqual([true, 0]);
  await loads.get('77.jpg')!(false);
  expect(requestAddress).toHaveBeenCalledOnce();
  loads.clear();
  expect(showAfter(3602)).toEqual([false, 2]);
  device.remove();
});

it('caches the hundred most recently used photos', () => {
  const photo = {} as never;
  for (let id = 0; id <= 100; id++) {
    LocalStorage.cacheHeadIcon(`kept${id}`, photo);
    LocalStorage.getHeadIcon('kept0');
  }
  expect(['kept0', 'kept1', 'kept100'].map((id) => LocalStorage.getHeadIcon(id))).toEqual([
    photo,
    null,
    photo,
  ]);
});

it('uses a different avatar picture for the player while a video is recorded', () => {
  AppConfig.VIDEO_RECORD = true;
  const { icon, pictureName } = createIcon();
  icon.updateIconByIconId(4);
  const ownPicture = pictureName();
  icon.initWithTarvelUser(createUser({ i: '4' }));
  AppConfig.VIDEO_RECORD = false;
  expect([ownPicture, pictureName()]).toEqual(['fake-avatar/4', 'avatar/4']);
});
