/*
 * Brings a landmark's object into the scene and takes it out again, while the behaviour itself
 * lives on. SpawnLandmark and RestoreLandmark both go through CreateLandmark, which sets Landmark
 * and wires up selection before the parts are initialized or restored. The queries below check
 * that Landmark exists, so they answer false while there is none. DestroyLandmark runs in a fixed
 * order: deselect, evacuate, send the Remove message, clear Landmark, destroy the object.
 */
namespace WrackleGame;

// The landmark's object in the scene: it comes and goes as the town sails.
public abstract partial class LandmarkBehaviour
{
    /// <summary>
    /// Null without an object in the scene, and also when the landmark is not interactable.
    /// </summary>
    SelectionLink? _selectionLink;

    /// <summary>None while the town is far away.</summary>
    public Landmark? Landmark { get; private set; }

    public virtual void SpawnLandmark(Vector3 position, Quaternion rotation, Transform? parent)
    {
        InitializeParts<LandmarkInteractable>(CreateLandmark(position, rotation, parent));
        DispatchInteractableEvent();
    }

    public virtual Landmark RestoreLandmark(LandmarkPersistentData data, Vector3 position, Quaternion rotation, Transform? parent)
    {
        var landmark = CreateLandmark(position, rotation, parent);
        if (data.Interactables is null) InitializeParts<LandmarkRescueable>(landmark);
        foreach (var record in data.Interactables ?? []) record.Restore(landmark);
        return landmark;
    }

    public virtual void OnLandmarkSpawnedOrRestored() { }

    /// <summary>
    /// A move can bring the landmark within reach, so the event is tried again afterwards.
    /// </summary>
    public virtual void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        if (!Landmark.Exists()) return;
        Landmark.Place(position, rotation);
        DispatchInteractableEvent();
    }

    /// <summary>Tells the game that it is within reach, if it is.</summary>
    public virtual bool DispatchInteractableEvent()
    {
        if (!Landmark.Exists() || !WorldManager.IsInInteractionRadius(Landmark.Transform.Position)) return false;
        GameEventDispatcher.Dispatch(GameEventType.LandmarkInteractable);
        return true;
    }

    /// <summary>Before the landmark goes: boats and drifters hang below it, and would go with it.</summary>
    public virtual void Evacuate()
    {
        if (!Landmark.Exists() || Community.PlayerCommunity is not { } town) return;
        // Gathered before any boat is sent home, because IsVisitor asks where an agent stands at
        // this moment.
        var visitors = town.Agents.FindAll(IsVisitor);
        foreach (var point in Landmark.MooringPoints)
        {
            if (point.MooredBoat.OrNull() is not { } boat) continue;
            Log.Info($"'{boat.Name}' is moored at a Landmark '{Name}' that is being destroyed. This is a whale of a bug!", boat);
            // The agent who reserved the point may be somewhere else and so not among the
            // visitors; that assignment has to be stopped here.
            point.ReservingAgent.OrNull()?.Assignment?.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);
            boat.ResetToTown();
        }
        foreach (var visitor in visitors)
        {
            visitor.Assignment?.Stop(ProjectFlags.Cancelled | ProjectFlags.DoNotTryGoToTown);
            visitor.ResetToTown();
        }
    }

    public virtual void DestroyLandmark()
    {
        // Done before the check for existence, so the selection is also dropped when
        // OnLandmarkLost has already cleared Landmark.
        Selector.Deselect(_selectionLink);
        _selectionLink = null;
        if (!Landmark.Exists()) return;
        Evacuate();
        LandmarkNotificationEvent.Remove(this);
        // Evacuate and the Remove message both read Landmark, so it is cleared only after them,
        // yet before the object is destroyed: whoever asks from then on finds none.
        var landmark = Landmark;
        Landmark = null;
        landmark.SceneObject.Destroy();
    }

    public bool IsInSwimmingRadius() => Landmark.Exists() && Landmark.IsInSwimmingRadius();

    public bool IsInBoatRadius() => Landmark.Exists() && Landmark.IsInBoatRadius();

    public bool IsReachableByBoat() =>
        Community.PlayerCommunity is { } town
        && town.ReturnHasBoatWithAssignmentType(AssignmentType.LandmarkInteraction)
        && IsInBoatRadius();

    public bool IsInReach() => IsInSwimmingRadius() || IsReachableByBoat();

    /// <summary>Where swimmers don't get any more, the work goes on by boat.</summary>
    public float Reach => Community.PlayerCommunity!.ReturnHasBoatWithAssignmentType(AssignmentType.LandmarkInteraction)
        ? GameplaySettings.ReturnInteractionRadius()
        : GameplaySettings.ReturnSwimmingRadius();

    public bool IsSelected() =>
        Selector.Selection is { Type: ObjectType.Landmark } selection
        && selection.ObjectToSelect == _selectionLink.OrNull()?.ObjectToSelect;

    public virtual void OnUnderCursor() => CursorManager.SetCursorState(CursorState.Select);

    public virtual void OnShowTooltip() => TooltipPanel.ShowTooltip(this, delayed: true);

    public virtual void OnSelected(bool playSound)
    {
        // IsInteracting is already true here, so Interact skips its waiting branch and begins the
        // interaction, unless a panel is open.
        if (IsInteracting && Actor.Exists()) Interact(Actor);
    }

    public virtual void OnDeselected() { }

    /// <summary>Something else destroyed the object, as the end of the scene does.</summary>
    internal void OnLandmarkLost()
    {
        // With Landmark cleared first, DestroyLandmark above only drops the selection and returns:
        // nobody is evacuated and Remove is not sent twice. The message sent here carries the
        // behaviour but no Landmark.
        Landmark = null;
        LandmarkNotificationEvent.Remove(this);
        DestroyLandmark();
    }

    /// <summary>
    /// Counts agents who hang below the landmark in the scene as well as those who only stand on
    /// its navigation mesh. Landmark must exist, which Evacuate checks beforehand.
    /// </summary>
    bool IsVisitor(Agent agent) =>
        agent.Transform.IsChildOf(Landmark!.Transform)
        || (agent.Navigator.TryReturnNavMeshOwnerComponent<Landmark>(out var underfoot) && underfoot == Landmark);

    Landmark CreateLandmark(Vector3 position, Quaternion rotation, Transform? parent)
    {
        var landmark = Landmark = LandmarkPrefab.Instantiate(position, rotation, parent);
        landmark.Initialize(this);
        landmark.Transform.Position += landmark.PositionOffset;
        // For a landmark that is not interactable the assignment is never reached, and no handlers
        // are added.
        if (landmark.IsInteractable && (_selectionLink = landmark.SelectionLink) is { } link)
        {
            link.SetObjectToSelect(landmark.SceneObject, ObjectType.Landmark);
            link.OnCursorStay.Add(OnUnderCursor);
            link.OnShowTooltip.Add(OnShowTooltip);
            link.OnSelected.Add(OnSelected);
            link.OnDeselected.Add(OnDeselected);
        }
        if (_pollutionPerDay > 0) landmark.GetOrAddComponent<LandmarkPollution>();
        // The behaviour outlives its object, so an interaction left open at the previous one must
        // not carry over.
        IsInteracting = IsPanelOpen = false;
        return landmark;
    }

    /// <summary>
    /// T narrows which parts are touched, and a part whose Validate fails stays uninitialized.
    /// </summary>
    void InitializeParts<T>(Landmark landmark) where T : LandmarkInteractable
    {
        foreach (var part in landmark.GetAllInChildren<T>())
            if (part.Validate()) part.Initialize(this);
    }
}
