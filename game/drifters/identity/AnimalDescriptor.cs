namespace WrackleGame;

/// <summary>Who an animal is: a name and one of its kind's portraits.</summary>
public abstract class AnimalDescriptor : ActorDescriptor
{
    const int NameTries = 20;

    readonly AnimalProperties _properties;
    int _portraitIndex;

    protected AnimalDescriptor(AnimalProperties properties) : base(properties.ActorType)
    {
        _properties = properties;
        SetName(null);
        SetPortraitIndex(-1);
    }

    protected AnimalDescriptor(AnimalProperties properties, AnimaleDescriptorPersistentData record) : base(record)
    {
        _properties = properties;
        SetPortraitIndex(record.PortraitIndex);
    }

    public Sprite? Portrait => _properties.Portraits.GetValueOrNull(_portraitIndex);

    public override PanelID PanelID => PanelID.AnimalPanel;
    public override WorldMapScoutingId ScoutingId => _properties.ScoutingId;

    /// <summary>An animal has only one name, so it is one that no other has, for as long as those last.</summary>
    public sealed override string GenerateName()
    {
        var name = _properties.GenerateName();
        for (var tries = 1; tries < NameTries && IsNameTaken(name); tries++) name = _properties.GenerateName();
        return name;
    }

    /// <summary>A random one for an index that the list lacks.</summary>
    public void SetPortraitIndex(int index)
    {
        if (_properties.Portraits.IsValidIndex(index) || _properties.Portraits.TryGetRandomIndex(out index))
            _portraitIndex = index;
    }

    [Serializable]
    public abstract class AnimaleDescriptorPersistentData(AnimalDescriptor descriptor) : PersistentDataBase(descriptor)
    {
        readonly int _portraitIndex = descriptor._portraitIndex;

        public int PortraitIndex => _portraitIndex;
    }
}
