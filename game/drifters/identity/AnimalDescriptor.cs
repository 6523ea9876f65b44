/*
 * Adds a portrait to the base descriptor, kept as an index into the kind's list. A new animal
 * draws name and portrait in its constructor, while a restored one has its name from the base and
 * its index from the record.
 */
namespace WrackleGame;

/// <summary>Who an animal is: a name and one of its kind's portraits.</summary>
public abstract class AnimalDescriptor : ActorDescriptor
{
    readonly AnimalProperties _properties;
    int _portraitIndex;

    protected AnimalDescriptor(AnimalProperties properties) : base(properties.ActorType)
    {
        // Needed before SetName, since a null name leads to GenerateName, which reads it.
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

    public sealed override string GenerateName() => DrawName(_properties.GenerateName);

    /// <summary>A random one for an index that the list lacks.</summary>
    public void SetPortraitIndex(int index)
    {
        // TryGetRandomIndex overwrites the parameter: with three portraits, -1 or 7 becomes one of
        // 0 to 2. If it finds none, the old index stays.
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
