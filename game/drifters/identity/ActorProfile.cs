namespace WrackleGame;

/// <summary>A creature that the story knows by name.</summary>
public abstract class ActorProfile : PersistentProperties
{
    [Authored] string _name = "";
    [Authored] DialogueTreeProperties? _actorDialogue;
    [Authored] Sprite? _dialoguePortrait;
    [Authored] string _localizationParameter = "";

    /// <summary>Empty for a name drawn by lot.</summary>
    public new string Name => _name;

    public DialogueTreeProperties? DialogueProperties => _actorDialogue;
    public Sprite? DialoguePortrait => _dialoguePortrait;

    /// <summary>What texts write in braces to get this creature's name.</summary>
    public string LocalizationParameter => _localizationParameter;

    public override Types Type => Types.ActorProfile;

    public abstract ActorProperties ActorProperties { get; }

    /// <summary>Places the creature at a landmark, to be rescued.</summary>
    public abstract bool Spawn(ILandmarkPickerSettings settings);

    public abstract ActorDescriptor GetActorDiscriptor();
}
