/*
 * Registers what belongs to a community and holds the pieces put aside for placing again. A
 * building comes in through AddBuildable, which sets its Community, and its construction may
 * follow through AddConstruction, which checks for that. Changes raise events and refresh the
 * weight tier or the beauty score. Stored and lifted pieces are kept by kind and handed back last
 * in, first out. ProducersOf remembers its answers until a producer is added or removed.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What stands in a community, and the pieces that the player has picked up to place again.</summary>
public sealed partial class Community
{
    /// <summary>
    /// Answers of ProducersOf, filled on demand. Code that changes Producers has to clear it, or
    /// old answers stay.
    /// </summary>
    readonly Dictionary<ItemProperties, List<IItemProducer>> _producersByKind = [];

    /// <summary>
    /// The lists serve as stacks, and an emptied one stays under its key. A key therefore doesn't
    /// prove that a piece is stored; look at the count.
    /// </summary>
    readonly Dictionary<BuildableProperties, List<Buildable>> _storedBuildables = [];
    readonly Dictionary<DecorationProperties, List<Decoration>> _storedDecorations = [];
    /// <summary>
    /// One entry for each lifted piece, null for one without a name, so that the length of the list
    /// is the number of pieces.
    /// </summary>
    readonly Dictionary<PersistentProperties, List<string?>> _liftedPieces = [];

    /// <summary>Finished or not.</summary>
    public List<Buildable> Buildables { get; } = [];
    /// <summary>
    /// The same buildings as in Buildables, less those whose properties have no category.
    /// </summary>
    public Dictionary<BuildableCategory, List<Buildable>> CategorizedBuildables { get; } = [];
    public List<Construction> Constructions { get; } = [];
    public List<IItemProducer> Producers { get; } = [];
    public List<WalkwaySegment> WalkwaySegments { get; } = [];
    public List<WalkwayPonton> WalkwayPontons { get; } = [];
    public List<DecorationSlots> DecorationSlots { get; } = [];
    /// <summary>
    /// The last computed sum; UpdateBeautyScore brings it up to date.
    /// </summary>
    public int BeautyScore { get; private set; }

    public IReadOnlyDictionary<BuildableProperties, List<Buildable>> StoredBuildables => _storedBuildables;
    public IReadOnlyDictionary<DecorationProperties, List<Decoration>> StoredDecorations => _storedDecorations;

    /// <summary>
    /// The walkways and masts that the architect has in his store or in his hand. They are made anew where he puts them down, so
    /// that of each only the player's name is left, if it had one.
    /// </summary>
    public IReadOnlyDictionary<PersistentProperties, List<string?>> LiftedPieces => _liftedPieces;

    /// <summary>Without those that wait in the architect's store.</summary>
    public IEnumerable<Buildable> StandingBuildables =>
        Buildables.Where(building => !SingleConstructionPreviewStrategy.IsParked(building));

    /// <summary>With the piece's kind, and whether the build menu should turn to its category.</summary>
    public Signal<IPlaceable, bool> OnStoredBuildableAdded { get; } = new();
    /// <summary>
    /// Raised when a stored building or decoration has been taken out, but not by PutDownPiece.
    /// </summary>
    public Signal<IPlaceable> OnStoredBuildableRemoved { get; } = new();

    public void AddBuildable(Buildable buildable)
    {
        if (!Buildables.AddUnique(buildable))
        {
            Log.Error($"Cannot add duplicate ({buildable.SceneObject.Name}) buildables to the community.", buildable);
            return;
        }
        // A building without a category is still registered, and is merely missing from the
        // categories.
        if (buildable.Properties.Category is { } category) CategorizedBuildables.GetOrCreate(category).Add(buildable);
        else Log.Error($"BuildableProperties '{buildable.Properties}' does not have a category set", buildable);
        UpdateBuildables();
        // Comes after the event, so listeners to BuildablesUpdatedEvent find the building in the
        // list before its Community is set here.
        buildable.Community = this;
    }

    public void RemoveBuildable(Buildable buildable)
    {
        if (!Buildables.Remove(buildable)) return;
        // The category may have no list, as AddBuildable makes one only when it is needed.
        if (buildable.Properties.Category is { } category) CategorizedBuildables.GetValueOrDefault(category)?.Remove(buildable);
        UpdateBuildables();
        // Cleared last, so that listeners can still see where the building belonged. From here on
        // AddConstruction refuses it.
        buildable.Community = null!;
    }

    /// <summary>The smallest rectangle around all that stands; without size before anything does.</summary>
    public Rect ReturnBounds()
    {
        // Starts from a real outline, since starting from an empty rectangle would draw the origin
        // in: outlines from 10 to 20 and from 30 to 40 should span 10 to 40, not 0 to 40.
        if (Constructions is not [var first, ..]) return default;
        var bounds = first.Buildable.OutlinePolygon.Bounds;
        foreach (var construction in Constructions) bounds = bounds.Include(construction.Buildable.OutlinePolygon.Bounds);
        return bounds;
    }

    /// <summary>
    /// Listeners run before the weight tier is worked out, so they can still meet the old tier.
    /// </summary>
    public void UpdateBuildables()
    {
        BuildablesUpdatedEvent.Raise();
        UpdateWeightTier();
    }

    public void AddConstruction(Construction construction)
    {
        var name = construction.SceneObject.Name;
        // AddBuildable has to come first, as it sets the Community that is compared here. A
        // mismatch is logged and nothing is added.
        if (construction.Buildable.Community != this)
        {
            Log.Warning($"Cannot add construction ({name}) to community as the buildable's community does not match this " +
                "construction.", construction);
            return;
        }
        if (!Constructions.AddUnique(construction))
        {
            Log.Warning($"Cannot add duplicate constructions ({name}) to the community.", construction);
            return;
        }
        // Sent once the construction is in the list, but before the beauty score takes it in.
        BuildableEvent.Dispatch(GameEventType.ConstructionAddedToCommunity, construction.Buildable);
        UpdateBeautyScore();
    }

    public void RemoveConstruction(Construction construction)
    {
        // An unknown construction is logged, and neither the event nor the score follows.
        if (!Constructions.Remove(construction))
        {
            Log.Warning($"Cannot remove constructions ({construction.SceneObject.Name}) that was not in the community.");
            return;
        }
        BuildableEvent.Dispatch(GameEventType.ConstructionRemovedFromCommunity, construction.Buildable);
        UpdateBeautyScore();
    }

    public void UpdateBeautyScore()
    {
        var score = Constructions.Sum(construction => construction.Buildable.ReturnBeautyScore());
        // Stays quiet when the sum is the same, for instance when a piece worth 10 gives way to
        // two worth 4 and 6. Otherwise the new score is stored before the event, so listeners read
        // the new value.
        if (score == BeautyScore) return;
        BeautyScore = score;
        BeautyScoreUpdated.Raise();
    }

    /// <summary>
    /// Adding one again is ignored. Unlike buildings, segments, pontons and decoration slots raise
    /// no event here.
    /// </summary>
    public void AddWalkwaySegment(WalkwaySegment segment) => WalkwaySegments.AddUnique(segment);

    public void RemoveWalkwaySegment(WalkwaySegment segment) => WalkwaySegments.Remove(segment);

    public void AddWalkwayPonton(WalkwayPonton ponton) => WalkwayPontons.AddUnique(ponton);

    public void RemoveWalkwayPonton(WalkwayPonton ponton) => WalkwayPontons.Remove(ponton);

    public void AddDecorationSlots(DecorationSlots slots) => DecorationSlots.AddUnique(slots);

    public void RemoveDecorationSlots(DecorationSlots slots) => DecorationSlots.Remove(slots);

    /// <summary>Those that may be making some of the kind. Fish pens always may: they hold whatever was put into them.</summary>
    public List<IItemProducer> ProducersOf(ItemProperties kind) =>
        _producersByKind.TryGetValue(kind, out var known) ? known : _producersByKind[kind] = FindProducersOf(kind);

    /// <summary>
    /// The result is remembered and handed out by ProducersOf as it is, so a caller that changes
    /// the list changes later answers too. A kind that nobody makes is remembered as an empty list.
    /// </summary>
    List<IItemProducer> FindProducersOf(ItemProperties kind) =>
        Producers.FindAll(producer => producer is AquaFarm || producer.ProducedItems.Contains(kind));

    public void AddProducer(IItemProducer producer)
    {
        // Dropped whole, because a new producer may make any number of kinds. Production limits
        // are added just for one that wasn't tracked yet.
        _producersByKind.Clear();
        if (Producers.AddUnique(producer)) GameManager.ResourceManager?.AddProductionLimits(producer);
        else Log.Error($"Already tracking producer '{producer.Buildable.Name}'", producer);
    }

    public void RemoveProducer(IItemProducer producer)
    {
        // Lists handed out earlier are not emptied by this and may still contain the removed
        // producer, so ask ProducersOf again after a change.
        _producersByKind.Clear();
        if (!Producers.Remove(producer)) Log.Error($"Not tracking producer '{producer.Buildable.Name}'", producer);
    }

    /// <summary>
    /// With three of a kind, one of them still being built, this gives 3, or 2 when only finished
    /// ones count.
    /// </summary>
    public int ReturnBuildableCount(BuildableProperties properties, bool onlyFinished) =>
        Buildables.Count(buildable => buildable.Properties == properties && (!onlyFinished || IsFinished(buildable)));

    /// <summary>
    /// Goes by the order in which buildings were added, not by when they were finished.
    /// </summary>
    public Buildable? ReturnLastBuilt(BuildableProperties properties) =>
        Buildables.FindLast(buildable => buildable.Properties == properties && IsFinished(buildable));

    /// <summary>
    /// Also true for a building that is unfinished or waits in the architect's store.
    /// </summary>
    public bool ReturnHasBuildable(BuildableProperties properties) =>
        Buildables.Exists(buildable => buildable.Properties == properties);

    /// <summary>
    /// Takes the first building in the list that has such an extendable, finished or not.
    /// </summary>
    public bool TryReturnBuildableExtendable<T>([NotNullWhen(true)] out T? extendable) where T : class, IBuildableExtendable
    {
        foreach (var buildable in Buildables)
            if (buildable.TryReturnBuildableExtendable(out extendable)) return true;
        // Needed for an empty list, where the loop has assigned nothing to the out parameter.
        extendable = null;
        return false;
    }

    /// <summary>
    /// Asks just the building that sits on the target; if that one lacks the extendable, the answer
    /// is false.
    /// </summary>
    public bool TryReturnBuildableExtendable<T>(SceneObject target, [NotNullWhen(true)] out T? extendable)
        where T : class, IBuildableExtendable
    {
        foreach (var buildable in Buildables)
        {
            // Checked before SceneObject is read, so that a building that no longer exists is
            // logged and passed over instead of breaking the search.
            if (!buildable.Exists())
                Log.Error($"COMMUNITY::Buildable {target.Name} was null in TryReturnBuildableExtendable. " +
                    $"Playercommunity? {IsPlayerCommunity()}. Type? {typeof(T).Name}");
            else if (buildable.SceneObject == target && buildable.TryReturnBuildableExtendable(out extendable)) return true;
        }
        extendable = null;
        return false;
    }

    public WalkwayPonton? ReturnClosestAvailablePonton(Vector3 position) =>
        ReturnNearest(position, WalkwayPontons.Where(ponton => IsFinished(ponton.Buildable)),
            ponton => ponton.Transform.Position);

    /// <summary>
    /// A null name is added too, as the entry stands for the piece itself.
    /// </summary>
    public void LiftPiece(PersistentProperties kind, string? customName) => _liftedPieces.GetOrCreate(kind).Add(customName);

    /// <returns>The name of the one that was lifted last.</returns>
    public string? PutDownPiece(PersistentProperties kind)
    {
        // Saves of 1.0 know of no names.
        if (_liftedPieces.GetValueOrDefault(kind) is not [.., var name] names) return null;
        // Removed by position, since names can repeat. After lifting "Pier" and then an unnamed
        // piece, the calls give null, "Pier", and null again for the empty list, so null doesn't
        // tell an unnamed piece from none.
        names.RemoveAt(names.Count - 1);
        return name;
    }

    /// <summary>
    /// Leaves Buildables alone: a stored building stays registered there unless RemoveBuildable is
    /// called. The signal comes after the piece is in the store.
    /// </summary>
    public void AddStoredBuildable(BuildableProperties properties, Buildable buildable, bool toggleCategory)
    {
        _storedBuildables.GetOrCreate(properties).Add(buildable);
        OnStoredBuildableAdded.Raise(properties, toggleCategory);
    }

    public void AddStoredDecoration(DecorationProperties properties, Decoration decoration, bool toggleCategory)
    {
        _storedDecorations.GetOrCreate(properties).Add(decoration);
        OnStoredBuildableAdded.Raise(properties, toggleCategory);
    }

    /// <summary>
    /// Takes the piece out of the store, newest first, rather than just looking it up. A kind that
    /// was never stored gives false.
    /// </summary>
    public bool GetStoredBuildable(BuildableProperties properties, [NotNullWhen(true)] out Buildable? buildable) =>
        TryTakeLast(_storedBuildables.GetValueOrDefault(properties), properties, out buildable);

    public bool GetStoredDecoration(DecorationProperties properties, [NotNullWhen(true)] out Decoration? decoration) =>
        TryTakeLast(_storedDecorations.GetValueOrDefault(properties), properties, out decoration);

    /// <summary>Poles and pontoons are no buildings; of the decorations only poles ever count.</summary>
    public int ReturnStoredBuildablesCount(bool onlyBuildings)
    {
        // With 2 houses, 1 pontoon and 3 poles among the decorations, this gives 2 for buildings
        // only and 2 + 1 + 3 = 6 otherwise.
        if (onlyBuildings) return _storedBuildables.Where(stored => IsBuilding(stored.Key)).Sum(stored => stored.Value.Count);
        var poles = _storedDecorations.Where(stored => stored.Key is EnergyPoleDecorationProperties);
        return _storedBuildables.Sum(stored => stored.Value.Count) + poles.Sum(stored => stored.Value.Count);
    }

    /// <summary>
    /// Shared by buildings and decorations. A null or empty list gives false without a signal;
    /// otherwise the piece is removed before the signal, so listeners count what is left.
    /// </summary>
    bool TryTakeLast<T>(List<T>? pieces, IPlaceable kind, [NotNullWhen(true)] out T? piece) where T : class
    {
        piece = null;
        if (pieces.IsNullOrEmpty()) return false;
        piece = pieces[^1];
        pieces.RemoveAt(pieces.Count - 1);
        OnStoredBuildableRemoved.Raise(kind);
        return true;
    }

    /// <summary>
    /// Judged by the components on the prefab, so giving a prefab either of them takes its kind out
    /// of the count of buildings.
    /// </summary>
    static bool IsBuilding(BuildableProperties kind) =>
        !kind.Prefab.Get<EnergyGridPole>().Exists() && !kind.Prefab.Get<WalkwayPonton>().Exists();

    /// <summary>
    /// The test for boats and mooring points as well, so a change here reaches their counts too.
    /// </summary>
    static bool IsFinished(Buildable buildable) => buildable.BuildPhase == BuildPhase.Finished;
}
