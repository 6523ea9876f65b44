/*
 * Holds the authored sounds of menu and game and hands them out read-only. Single sounds may be
 * null, so callers must allow for it; the ambience is an empty list by default.
 */
namespace WrackleGame;

/// <summary>The sounds that belong to no object of the game.</summary>
public sealed class AudioSettings : Asset
{
    [Authored] SoundEvent? _menuMusic;
    [Authored] SoundEvent? _menuAmbience;
    [Authored] SoundEvent? _gameStartSound;
    [Authored] SoundEvent? _gameMusic;
    [Authored] SoundEvent[] _gameAmbience = [];

    public SoundEvent? MenuMusic => _menuMusic;
    public SoundEvent? MenuAmbience => _menuAmbience;
    public SoundEvent? GameStartSound => _gameStartSound;
    public SoundEvent? GameMusic => _gameMusic;
    public IReadOnlyList<SoundEvent> GameAmbience => _gameAmbience;
}
