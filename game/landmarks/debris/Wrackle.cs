/*
 * Debris that drifters take apart item by item. The pool calls Initialize on a new object and
 * Activate on a reused one; InitializeComposition then gives it the items that it stands for. From
 * there changes to the items lead to OnCompositionUpdated, which redraws the piece or, once
 * nothing is left, releases it to the pool, and the pool calls Deactivate. The WorldManager's
 * WrackleInWorld list holds the piece while it is in use, but not while it flies.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>Debris within the town's reach. When its last item is taken it goes back to the pool.</summary>
public class Wrackle : WrackleBehaviour, ISelectable, IPersistentReference
{
    /// <summary>What stands for it far away, and in the air.</summary>
    [Authored] public NonInteractableWrackle NonInteractablePrefab = null!;
    [Authored] WrackleInventory _inventory = null!;
    [Authored] Target _target = null!;

    public WrackleInventory Inventory => _inventory;

    /// <summary>Of the kind that it shows.</summary>
    public string LocalizedName { get; private set; } = "";
    public Vector3 Position => Transform.Position;
    public int PersistentIndex { get; set; } = -1;
    public ObjectType ObjectType => ObjectType.None;
    public override bool Interactable => true;

    protected override void OnDestroyed() => Remove(removeForAgents: true);

    public override bool Initialize(WrackleProperties? properties, int visualPrefabIndex)
    {
        // The base goes first: it sets Properties and VisualPrefab, which the lines below read.
        if (!base.Initialize(properties, visualPrefabIndex)) return false;
        _inventory.Pickup = _inventory.Dropoff = Properties.SalvageActivity;
        _inventory.TransferAnimationCycles = Properties.AnimationCycles;
        // Added here and not in Activate, because it outlasts a stay in the pool; a second one
        // would handle each change twice.
        _inventory.CompositionUpdatedEvent.Add(OnCompositionUpdated);
        AddWrackleToWorldlist();
        Transform.Rotation *= VisualPrefab.ReturnRandomRotation();
        if (!Properties.Static) _target.Radius = Properties.TargetRadius;
        return true;
    }

    public override void InitializeComposition(CompositionInventory composition)
    {
        _inventory.Initialize(composition);
        if (composition.PeekAtFirstItem()?.Properties is { } kind)
            (SceneObject.Name, LocalizedName) = (kind.Name, kind.LocalizedName);
        // Also when it is whole: the object may last have shown a piece that was half gone.
        OnCompositionUpdated(composition.ReturnProgress());
    }

    public override void Activate(Vector3 position, Transform? parent)
    {
        base.Activate(position, parent);
        AddWrackleToWorldlist();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        // This has to come before the inventory's Release, which drops the composition: after that
        // no items would be found, and projects would keep theirs.
        Remove(removeForAgents: true);
        _inventory.Release();
    }

    public override void Throw(ThrowProperties throwProperties) => StartRoutine(ThrowCoroutine(throwProperties));

    public override float ReturnCompositionProgress() => _inventory.ReturnCompositionProgress();

    /// <param name="removeForAgents">Those who are on their way to its items give them up.</param>
    public void Remove(bool removeForAgents)
    {
        RemoveWrackleFromWorldlist();
        if (!removeForAgents) return;
        using var items = ListPool<Item>.Get();
        // None asks for no tag, so no kind is left out; reserved items are included because they
        // are the ones that somebody is coming for.
        _inventory.ReturnItemsWithTags(Item.Tags.None, items, includeReserved: true);
        foreach (var item in items) item.Project?.RemoveItem(item);
    }

    protected virtual IEnumerator ThrowCoroutine(ThrowProperties flight)
    {
        RemoveWrackleFromWorldlist();
        yield return ThrowMovement(flight);
        AddWrackleToWorldlist();
    }

    /// <summary>
    /// AddUnique lets a new piece, a reused one and a landed one all come through here without
    /// being listed twice.
    /// </summary>
    void AddWrackleToWorldlist() => GameManager.WorldManager?.WrackleInWorld.AddUnique(this);

    void RemoveWrackleFromWorldlist() => GameManager.WorldManager?.WrackleInWorld.Remove(this);

    /// <summary>
    /// With 1 of 4 items left the progress is 0.25 and only the look changes; at 0 the piece goes.
    /// The inventory reports once per frame, so several items taken together release it once.
    /// Release comes before the event and the signal: listeners find the piece pooled and its
    /// inventory empty.
    /// </summary>
    void OnCompositionUpdated(float progress)
    {
        if (progress > 0)
        {
            VisualPrefab.SetProgress(progress);
            return;
        }
        WracklePool.Instance.Release(this);
        WrackleEvent.Dispatch(GameEventType.WrackleSalvage, this);
        OnSalvage.Raise();
    }
}
