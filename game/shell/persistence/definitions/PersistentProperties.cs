namespace WrackleGame;

/// <summary>A definition that saves refer to, by its GUID.</summary>
public abstract class PersistentProperties : Asset
{
    /// <summary>Stored in content; none may change.</summary>
    public enum Types
    {
        DrifterAttributeEffect = 0,
        DrifterLookMaterialProperties = 1,
        DrifterLookPart = 2,
        DrifterLookProperties = 3,
        BuildableProperties = 4,
        WrackleProperties = 5,
        PointOfInterestProperties = 6,
        NotificationProperties = 7,
        CursorProperties = 8,
        ItemProperties = 9,
        LandmarkBehaviour = 10,
        ProjectProperties = 11,
        TileProperties = 12,
        DiseaseProperties = 13,
        SurvivalGuideNotificationProperties = 14,
        MoraleEffect = 15,
        LandmarkSalvageableCategory = 16,
        DecorationProperties = 17,
        TileGeneratorBase = 18,
        FishProperties = 19,
        QuestProperties = 20,
        DialogueProperties = 21,
        VoicePack = 22,
        ActorProfile = 23,
        Scenario = 24,
        ProductionRecipe = 25,
        RadioMessage = 26,
        Upgrade = 27,
        Weather = 28,
        WeatherGroup = 29,
        UnlockableGroup = 255,
    }

    public abstract Types Type { get; }

    /// <summary>A run-time copy, always of the authored definition.</summary>
    public PersistentProperties GetInstance() => Authored.Copy();

    public int GetIndex() => PersistenceManager.ReturnPropertiesIndex(Authored);

    PersistentProperties Authored => (PersistentProperties)(Original ?? this);
}

public static class PersistentPropertiesExtensions
{
    /// <summary>A copy is saved as its original.</summary>
    public static int GetPersistentIndex(this PersistentProperties? definition) => definition?.GetIndex() ?? -1;

    /// <summary>Of exactly this definition: a copy has none.</summary>
    public static bool TryGetPersistentIndex(this PersistentProperties? definition, out int index)
    {
        index = definition is null ? -1 : PersistenceManager.ReturnPropertiesIndex(definition);
        return index >= 0;
    }
}
