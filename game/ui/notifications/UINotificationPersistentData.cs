namespace WrackleGame;

/// <summary>One notice in a save, with enough of its target to make that again.</summary>
[Serializable]
public sealed class UINotificationPersistentData
{
    public int PropertiesPersistentIndex;
    public PersistentSceneObjectReference ObjectOfInterest;
    public ObjectType ObjectOfInterestType;
    public float TimeStamp;
    public int BuildablePropertiesPersistentIndex;
    public int RecipePersistentIndex;
    public string? ResearchGuid;
    public int LandmarkBehaviourPersistentIndex;
    public int DayIndex;
    public TutorialID TutorialID;
    public int QuestPersistentIndex;

    /// <summary>Of a drifter or a bird, who may be gone by the time the line is read.</summary>
    public string? ActorName;

    public UINotificationPersistentData(NotificationData notification)
    {
        var target = notification.ObjectOfInterest;
        PropertiesPersistentIndex = notification.Properties.GetPersistentIndex();
        ObjectOfInterest = new();
        ObjectOfInterest.Initialize(target?.SceneObjectOfInterest);
        ObjectOfInterestType = target?.ObjectOfInterestType ?? ObjectType.None;
        TimeStamp = notification.Timestamp;
        BuildablePropertiesPersistentIndex = (target as BuildableObjectOfInterest)?.BuildableProperties.GetPersistentIndex()
            ?? -1;
        RecipePersistentIndex = (target as UnlockableRecipeNotification)?.RecipeProperties.GetPersistentIndex() ?? -1;
        ResearchGuid = (target as ResearchObjectOfInterest)?.Research.Guid;
        LandmarkBehaviourPersistentIndex =
            ((target as LandmarkObjectOfInterest)?.ReturnPersistentLandmarkBehaviour()).GetPersistentIndex();
        DayIndex = (target as DayObjectOfInterest)?.DayIndex ?? 0;
        TutorialID = (target as TutorialObjectOfInterest)?.TutorialID ?? default;
        QuestPersistentIndex = ((target as QuestObjectOfInterest)?.Quest).GetPersistentIndex();
        ActorName = (target as DefaultObjectOfInterest)?.ActorName ?? (target as AgentObjectOfInterest)?.Agent.Name;
    }

    public void Restore(NotificationHandler handler)
    {
        if (!PersistenceManager.TryReturnPropertiesReference<NotificationProperties>(PropertiesPersistentIndex,
            out var properties))
            return;
        if (RestoreTarget() is { } target) handler.RestoreNotification(properties, target, TimeStamp);
        else Log.Warning($"An object of interest of type '{ObjectOfInterestType}' could not be restored!");
    }

    INotificationObjectOfInterest? RestoreTarget()
    {
        var exists = ObjectOfInterest.TryRestore(out var subject);
        if (PersistenceManager.TryReturnPropertiesReference<ProductionRecipeProperties>(RecipePersistentIndex, out var recipe))
            return new UnlockableRecipeNotification(subject, recipe);
        if (PersistenceManager.TryReturnPropertiesReference<BuildableProperties>(BuildablePropertiesPersistentIndex,
            out var kind))
            return new BuildableObjectOfInterest(subject, kind);
        return ObjectOfInterestType switch
        {
            ObjectType.Agent when ObjectOfInterest.TryRestoreAgent(out var drifter) => new AgentObjectOfInterest(drifter),
            ObjectType.Research when CommunityResearch.Research.TryInstantiateFromGuid(ResearchGuid, out var research) =>
                new ResearchObjectOfInterest(research),
            ObjectType.Landmark when PersistenceManager.TryReturnPropertiesReference<LandmarkBehaviour>(
                LandmarkBehaviourPersistentIndex, out var landmark) => new LandmarkObjectOfInterest(landmark),
            ObjectType.Day => new DayObjectOfInterest(DayIndex),
            ObjectType.Tutorial when TutorialID != default => new TutorialObjectOfInterest(TutorialID),
            ObjectType.Quest when PersistenceManager.TryReturnPropertiesReference<QuestProperties>(
                QuestPersistentIndex, out var quest) => new QuestObjectOfInterest(quest),
            ObjectType.None or ObjectType.Marker => new DefaultObjectOfInterest(subject, ObjectOfInterestType),
            _ when exists || ActorName is not null => new DefaultObjectOfInterest(subject, ObjectOfInterestType, ActorName),
            _ => null,
        };
    }
}
