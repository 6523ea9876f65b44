namespace WrackleGame;

/// <summary>Shows a text one character after another.</summary>
public interface ITypewriter : IAlive
{
    Signal<char> CharacterShown { get; }
}

/// <summary>Gives each character that the typewriter below shows a sound.</summary>
public sealed class TypewriterAudio : Component
{
    public readonly record struct CharacterEvent([field: Authored] string Characters, [field: Authored] SoundEvent Event);

    [Authored] SoundEvent? _defaultEvent;

    /// <summary>The first that holds the character plays.</summary>
    [Authored] CharacterEvent[] _characterEvents = [];
    [Authored] string _noEventCharacters = "";

    ITypewriter? _typewriter;

    protected override void OnCreated() => _typewriter = GetInChildren<ITypewriter>(includeInactive: true);

    protected override void OnEnabled() => _typewriter.OrNull()?.CharacterShown.Add(OnCharacterShown);

    protected override void OnDisabled() => _typewriter.OrNull()?.CharacterShown.Remove(OnCharacterShown);

    void OnCharacterShown(char character)
    {
        if (_noEventCharacters.Contains(character)) return;
        var special = Array.Find(_characterEvents, entry => entry.Characters.Contains(character));
        AudioManager.PlayOneShot(special.Event ?? _defaultEvent);
    }
}
