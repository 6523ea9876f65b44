/*
 * Captures the running game into one record, turns it into bytes, and rebuilds the game from it.
 * When saving, TryCreateInstance opens the save and runs the private constructor, and Serialize
 * closes it again, possibly on a worker thread. When loading, Restore makes the objects and queues
 * RestoreReferences, which links them and closes the load; RestoreDice waits until the game has
 * started. The steps share the numbers that records hold while a save or load is open, so none can
 * be moved outside that span.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The whole game in a save. A new subject joins with one field here, its capture in the constructor and its place in the
/// two passes of the restore: first every object is made again, then they find each other.
/// </summary>
[Serializable]
public sealed class WorldPersistentData
{
    public PersistentPropertiesData? PersistentProperties;
    public RunSettings? RunSettings;
    public ActorDescriptorPersistentData? ActorDescriptors;
    public GameWorldPersistentData? GameWorld;
    public CommunityPersistentData[] Communities;
    public CameraPersistentData? Camera;
    public GameTimePersistentData? GameTime;
    public UIPersistentData? UI;
    public NotificationHandler.PersistentData? NotificationsHandler;
    public LimitPersistentData? ResourceLimits;
    /// <summary>
    /// Field initialisers run before the constructor body, so on capture the unlockables, the
    /// statistics and the distance are read ahead of everything else.
    /// </summary>
    public UnlockableManager.PersistentData? Unlockables = UnlockableManager.GetPersistentData();
    public GameStatsManager.PersistentData? GameStats = new();
    public float DistanceTravelled = GameManager.GameStatsManager.GameData.DistanceTravelled;
    public WeatherManagerPersistentData? Weather;
    public StoryManager.PersistentData? Story;
    public RadioMessagesManager.PersistentData? RadioMessages;
    public uint[] Dice;

    // The order is a rule: objects get their numbers in it.
    WorldPersistentData()
    {
        if (GameManager.TimeManager.OrNull() is { } time) GameTime = new(time);
        RunSettings = GameManager.Instance.OrNull()?.RunSettings.Copy();
        ActorDescriptors = ActorDescriptor.ToPersistentData();
        if (WorldManager.TryReturnWorld(out var world)) GameWorld = new(world);
        Communities = [.. Community.Communities.Select(community => new CommunityPersistentData(community))];
        // The line above finishes the whole array first, so a community can refer to objects of
        // one that comes later in it.
        foreach (var community in Communities) community.PopulateReferences();
        GameWorld?.PopulateReferences();
        if (CameraController.Instance.OrNull() is { } camera) Camera = new(camera);
        if (GameManager.UIManager is { } ui) UI = new(ui);
        if (GameManager.UIManager?.NotificationHandler is { } notices) NotificationsHandler = new(notices);
        if (GameManager.ResourceManager is { } resources) ResourceLimits = new(resources);
        Weather = new();
        if (GameManager.StoryManager is { } story) Story = new(story);
        RadioMessages = new(GameManager.RadioMessagesManager);
        InventoryPersistentData.PopulateAllReferences();

        // Read last, so that the stored state includes whatever the capture itself may have drawn.
        var (a, b, c, d) = Keel.Dice.Shared.State;
        Dice = [a, b, c, d];
    }

    /// <summary>Opens a save and captures the game. The save stays open until the record is serialised.</summary>
    public static bool TryCreateInstance([NotNullWhen(true)] out WorldPersistentData? record, PersistentPropertiesData properties)
    {
        record = null;
        try
        {
            PersistenceLifeCycle.OnPrePersistenceAction(PersistenceState.Saving);
            record = new();
            // Copied after the constructor, because capturing may add definitions. If the list had
            // three and capture added one at position 3, an earlier copy would hold only positions
            // 0 to 2, and that record would lose its definition.
            record.PersistentProperties = properties.Copy();
            PersistenceLifeCycle.OnCaptured();
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(new PersistenceException("Failed to create WorldPersistentData instance!", error));
            // No record reaches Serialize after a failure, so the save has to be closed here. The
            // record is cleared too, since it is already assigned when the copy is what throws.
            PersistenceLifeCycle.OnPostPersistenceAction();
            record = null;
            return false;
        }
    }

    public bool TrySerialize([NotNullWhen(true)] out byte[]? bytes)
    {
        // Two kinds of failure end as false: an exception, logged here, and the null that
        // Serialize gives in the wrong state.
        try { bytes = Serialize(); }
        catch (Exception error)
        {
            Log.Exception(new PersistenceException("Failed to serialize WorldPersistentData!", error));
            bytes = null;
        }
        return bytes is not null;
    }

    /// <summary>Ends the save that capturing opened, also when it fails.</summary>
    public byte[]? Serialize()
    {
        // Checked outside the try, so a call in the wrong state doesn't close an operation that
        // isn't its own, such as a load. It also limits a capture to one serialisation, as the
        // first ends the save.
        if (PersistenceLifeCycle.State != PersistenceState.Saving)
        {
            Log.Exception(new PersistenceException("Trying to serialize WorldPersistentData instance, but " +
                $"PersistenceLifeCycle.State is '{PersistenceLifeCycle.State}' and not 'Saving'"));
            return null;
        }
        try { return PersistenceLifeCycle.Serialize(this); }
        finally { PersistenceLifeCycle.OnPostPersistenceAction(); }
    }

    /// <summary>Makes every object again, then queues <see cref="RestoreReferences"/>.</summary>
    public void Restore()
    {
        GameManager.Instance.OrNull()?.RunSettings.Restore(RunSettings);
        GameManager.WorldManager?.SetWorldDistanceTravelled(DistanceTravelled);
        if (GameManager.UIManager?.NotificationHandler is { } notices) NotificationsHandler?.Restore(notices);
        if (GameManager.TimeManager.OrNull() is { } time) GameTime?.Restore(time);
        Unlockables?.Restore();
        if (GameManager.StoryManager is { } story) Story?.Restore(story);
        ActorDescriptors?.Restore();
        GameWorld?.Restore();
        foreach (var community in Communities) community.Restore();
        // Before the landmarks enter the scene: they dress for their weather.
        WeatherManager.Instance?.Restore(Weather);
        GameWorld?.RepositionLandmarks();
        // Queued, not called, as a loading task of its own. PersistenceManager adds its check of
        // the town after this method returns, and so behind the linking.
        LoadingScreen.AddTask(RestoreReferences);
    }

    void RestoreReferences()
    {
        // From here on, looking up a number can find its live object, because the first pass has
        // made them.
        InventoryPersistentData.RestoreAllReferences();
        LandmarkMooringPointPersistentData.RestoreMooredBoats();
        foreach (var community in Communities) community.RestoreReferences();
        GameWorld?.RestoreReferences();
        EnergyGridManager.RestoreReferences();
        if (GameManager.StoryManager is { } story) Story?.RestoreReferences(story);
        RadioMessages?.RestoreReferences(GameManager.RadioMessagesManager);
        GameManager.StoryManager?.CompleteRestore();
        if (GameManager.UIManager is { } ui) UI?.Restore(ui);
        if (GameManager.ResourceManager is { } resources) ResourceLimits?.Restore(resources);
        if (CameraController.Instance.OrNull() is { } camera) Camera?.Restore(camera);
        // A record without statistics gets them worked out from the world, which therefore has to
        // be restored and linked by now.
        if (GameStats is null) GameStatsManager.PersistentData.AssessDataFromCurrentWorldState();
        else GameStats.Restore();
        // Has to stay last: closing wipes the numbers and instances that the lookups above need.
        // If a step throws before this, PersistenceManager.Initialize closes the leftover load at
        // the next scene.
        PersistenceLifeCycle.OnPostPersistenceAction();
    }

    /// <summary>Last of all, when everything that draws while it starts has drawn.</summary>
    public void RestoreDice()
    {
        // The pattern needs exactly four values; with null or another length the dice stay as they
        // are.
        if (Dice is [var a, var b, var c, var d]) Keel.Dice.Shared.State = new(a, b, c, d);
    }
}
