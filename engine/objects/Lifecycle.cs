/*
 * Takes components through creation, enabling, start, disabling and removal. Entering play gives a
 * tree its scene and serials, then activates it: Wake runs OnCreated once, and EnableIfActive runs
 * OnEnabled, queues the start and joins the frame hooks. Two stages work off what has gathered:
 * StartPending runs the queued starts, and RemoveDestroyed finishes what Destroy only marked.
 * Hooks may call back into this class at any point, so flags are set before the hook they stand
 * for, and conditions are tested again after it.
 */
namespace Keel;

/// <summary>
/// The one place that decides when hooks run: creation, activity, start, removal. Hooks run inside the call that causes them;
/// each is guarded, so that a failing one costs only itself.
/// </summary>
static class Lifecycle
{
    static readonly PerProcess<int> LastSerial = new(() => 0);
    static readonly PerProcess<List<Component>> AwaitingStart = new(() => []);
    /// <summary>
    /// Trades places with AwaitingStart, so that no list grows while it is walked.
    /// </summary>
    static readonly PerProcess<List<Component>> Starting = new(() => []);
    static readonly PerProcess<List<Living>> AwaitingRemoval = new(() => []);

    /// <summary>
    /// Order first, then serial: with orders 0, -1, 0 and serials 1, 2, 3 the sequence is 2, 1, 3.
    /// The serial also settles ties that List.Sort, which isn't stable, would leave open.
    /// </summary>
    public static readonly Comparison<Component> CreationOrder = (a, b) =>
        a.Class.Order != b.Class.Order ? a.Class.Order.CompareTo(b.Class.Order) : a.Serial.CompareTo(b.Serial);

    /// <summary>A finished tree joins the scene; its hooks run before this returns.</summary>
    public static void EnterPlay(SceneObject root, Scene scene)
    {
        // The whole tree gets its scene and serials before any hook runs, as a hook may reach any
        // part of it.
        Place(root, scene);
        if (root.Transform.Parent is null) scene.AddRoot(root);
        ActivateIfParentIs(root);
    }

    /// <summary>A whole scene at once: every OnCreated, sorted by [Order], runs before any OnStarted.</summary>
    public static void EnterPlay(IReadOnlyList<SceneObject> roots, Scene scene)
    {
        var woken = new List<Component>();
        foreach (var root in roots)
        {
            Place(root, scene);
            scene.AddRoot(root);
        }
        // All trees are marked active before the first hook, so hooks find the whole scene in its
        // final activity.
        foreach (var root in roots) MarkActive(root, woken);
        // Wake runs OnCreated and OnEnabled of one component together, so an early one may be
        // enabled before a later one is created.
        woken.Sort(CreationOrder);
        // An earlier one may have hidden it: then its creation waits until it is shown.
        foreach (var component in woken)
            if (component.SceneObject.ActiveInHierarchy) Wake(component);
    }

    static void MarkActive(SceneObject at, List<Component> woken)
    {
        if (!at.ActiveSelf) return;
        at.ActiveInHierarchy = true;
        at.Transform.OnActiveChanged();
        // Disabled components are included, as OnCreated is due to them too.
        foreach (var component in at.Components) woken.Add(component);
        foreach (var child in at.Transform.Children) MarkActive(child.SceneObject, woken);
    }

    static void Place(SceneObject at, Scene scene)
    {
        at.Scene = scene;
        // Numbers run from parent to children, in the order of the children.
        foreach (var component in at.Components) component.Serial = ++LastSerial.Value;
        foreach (var child in at.Transform.Children) Place(child.SceneObject, scene);
    }

    /// <summary>A component added to an object in play.</summary>
    public static void Enter(Component component)
    {
        component.Serial = ++LastSerial.Value;
        // On a hidden object creation waits until Activate wakes its components.
        if (component.SceneObject.ActiveInHierarchy) Wake(component);
    }

    public static void MoveToScene(SceneObject root, Scene scene)
    {
        // What isn't in play has no scene to leave. The move runs no hooks.
        if (root.Scene == scene || root.Scene is null) return;
        root.Scene.RemoveRoot(root);
        scene.AddRoot(root);
        SetScene(root, scene);
    }

    static void SetScene(SceneObject at, Scene scene)
    {
        at.Scene = scene;
        foreach (var child in at.Transform.Children) SetScene(child.SceneObject, scene);
    }

    /// <summary>
    /// Expects the new parent to be set already.
    /// </summary>
    public static void ParentChanged(SceneObject moved)
    {
        var parent = moved.Transform.Parent?.SceneObject;
        if (moved.Scene is null)
        {
            // A loose tree enters play with its new parent; under a loose parent it stays out of
            // play.
            if (parent?.Scene is { } joined) EnterPlay(moved, joined);
            return;
        }
        moved.Scene.RemoveRoot(moved);
        if (parent is null) moved.Scene.AddRoot(moved);
        else if (parent.Scene is { } scene && scene != moved.Scene) SetScene(moved, scene);
        // Taken from a destroyed parent, it no longer goes with it.
        if (moved.Destroyed) AwaitingRemoval.Value.Add(moved);
        // Both return at once when the activity is right already, so a move between two active
        // parents runs no hooks.
        if (IsShown(moved)) Activate(moved);
        else Deactivate(moved);
    }

    public static void ActivateIfParentIs(SceneObject at)
    {
        if (IsShown(at)) Activate(at);
    }

    /// <summary>
    /// One step up is enough, since the parent's ActiveInHierarchy already stands for all above it.
    /// Without a parent the object's own flag decides.
    /// </summary>
    static bool IsShown(SceneObject at) => at.ActiveSelf && (at.Transform.Parent?.SceneObject.ActiveInHierarchy ?? true);

    static void Activate(SceneObject at)
    {
        if (at.ActiveInHierarchy || at.Destroyed) return;
        at.ActiveInHierarchy = true;
        at.Transform.OnActiveChanged();
        // The length is read anew each time, because hooks may add components. One that was woken
        // when added is passed again without effect, thanks to its state flags.
        for (var i = 0; i < at.Components.Length && at.ActiveInHierarchy; i++) Wake(at.Components[i]);

        // Hooks may add, remove and reorder children; who is active already is passed over.
        var transform = at.Transform;
        var version = transform.ChildrenVersion;
        for (var i = 0; i < transform.ChildCount && at.ActiveInHierarchy; i++)
        {
            var child = transform.Children[i].SceneObject;
            if (!child.ActiveSelf || child.ActiveInHierarchy || child.Destroyed) continue;
            Activate(child);
            if (version == transform.ChildrenVersion) continue;
            version = transform.ChildrenVersion;
            // The loop's increment makes this 0. If the first of two children moves away in its
            // hook, the second slides to place 0, and going on at 1 would miss it.
            i = -1;
        }
    }

    public static void Deactivate(SceneObject at)
    {
        if (!at.ActiveInHierarchy) return;
        at.ActiveInHierarchy = false;
        at.Transform.OnActiveChanged();
        // Before the OnDisabled hooks, so these find the routines ended.
        if (at.HasRoutines) Routines.StopAllOn(at);
        // Hooks may show the object again, or save a child by moving it elsewhere.
        foreach (var component in at.Components)
            if (!at.ActiveInHierarchy) Disable(component);
        foreach (var child in at.Transform.Children)
            if (!IsShown(child.SceneObject)) Deactivate(child.SceneObject);
    }

    static void Wake(Component component)
    {
        if (component.Destroyed) return;
        if ((component.State & ComponentState.Created) == 0)
        {
            // Set even without a hook, because EnableIfActive insists on it. A hook that fails
            // isn't tried again.
            component.State |= ComponentState.Created;
            if (component.Class.Has(Hooks.Created))
            {
                try { component.OnCreated(); }
                catch (Exception error) { Log.Exception(error, component); }
            }
        }
        // OnCreated may have disabled, hidden or destroyed the component, so everything is tested
        // afresh.
        EnableIfActive(component);
    }

    public static void EnableIfActive(Component component)
    {
        if (!component.Enabled || component.Destroyed || !component.SceneObject.ActiveInHierarchy) return;
        // Enabled from within its own creation hook's object: creation comes first.
        if ((component.State & ComponentState.Created) == 0 || (component.State & ComponentState.Running) != 0) return;
        component.State |= ComponentState.Running;
        if (component.Class.Has(Hooks.Enabled))
        {
            try { component.OnEnabled(); }
            catch (Exception error) { Log.Exception(error, component); }
            // OnEnabled disabled it again; Disable has run OnDisabled already, and neither start
            // nor frames may follow.
            if ((component.State & ComponentState.Running) == 0) return;
        }
        // Off and on again before the start leaves StartQueued set, so the component is in the
        // queue only once.
        if ((component.State & (ComponentState.Started | ComponentState.StartQueued)) == 0)
        {
            if (component.Class.Has(Hooks.Started))
            {
                component.State |= ComponentState.StartQueued;
                AwaitingStart.Value.Add(component);
            }
            else component.State |= ComponentState.Started;
        }
        FrameHooks.Join(component);
    }

    public static void Disable(Component component)
    {
        if ((component.State & ComponentState.Running) == 0) return;
        // Cleared first, so that OnDisabled can't set itself off again. Started stays: enabling
        // later repeats OnEnabled, not OnStarted.
        component.State &= ~ComponentState.Running;
        if (!component.Class.Has(Hooks.Disabled)) return;
        try { component.OnDisabled(); }
        catch (Exception error) { Log.Exception(error, component); }
    }

    /// <summary>Starts what was enabled since the last stage, and what those starts enable.</summary>
    public static void StartPending()
    {
        // Starts that enable others fill the list not being walked, which becomes the next batch.
        // Order therefore holds within a batch only.
        while (AwaitingStart.Value.Count > 0)
        {
            (AwaitingStart.Value, Starting.Value) = (Starting.Value, AwaitingStart.Value);
            var batch = Starting.Value;
            if (batch.Count > 1) batch.Sort(CreationOrder);
            foreach (var component in batch)
            {
                // Cleared before the test below, or a component skipped there could never be
                // queued again.
                component.State &= ~ComponentState.StartQueued;
                // Disabled meanwhile: enabling queues it again.
                if (component.Destroyed || (component.State & ComponentState.Running) == 0) continue;
                component.State |= ComponentState.Started;
                try { component.OnStarted(); }
                catch (Exception error) { Log.Exception(error, component); }
            }
            // Must be empty, as the next swap makes it the waiting list.
            batch.Clear();
        }
    }

    public static void Destroy(Component component)
    {
        if (component.Destroyed) return;
        // Counts as gone from here on, though in play its last hooks and its removal wait for
        // RemoveDestroyed. Outside play it is detached at once, without hooks.
        component.Destroyed = true;
        Routines.StopAllOf(component);
        if (component.SceneObject.IsInPlay) AwaitingRemoval.Value.Add(component);
        else component.SceneObject.Detach(component);
    }

    public static void Destroy(SceneObject target)
    {
        if (target.Destroyed) return;
        MarkDestroyed(target);
        target.Transform.OnActiveChanged();
        if (target.IsInPlay) AwaitingRemoval.Value.Add(target);
        else target.Transform.SetParent(null, keepWorld: false);
    }

    static void MarkDestroyed(SceneObject at)
    {
        at.Destroyed = true;
        if (at.HasRoutines) Routines.StopAllOn(at);
        // Marks the whole tree, so that no part of it still passes for alive until the removal.
        foreach (var component in at.Components) component.Destroyed = true;
        foreach (var child in at.Transform.Children) MarkDestroyed(child.SceneObject);
    }

    /// <summary>The last stage of a frame. What these hooks destroy goes in the same pass.</summary>
    public static void RemoveDestroyed()
    {
        var removals = AwaitingRemoval.Value;
        // By index, since hooks may destroy more and lengthen the list during the walk.
        for (var i = 0; i < removals.Count; i++)
        {
            if (removals[i] is Component component)
            {
                // Finished before it is detached, so OnDestroyed still finds its object.
                Finish(component);
                component.SceneObject.Detach(component);
            }
            else Remove((SceneObject)removals[i]);
        }
        removals.Clear();
    }

    static void Remove(SceneObject target)
    {
        // Its parent was removed in this pass, and it with it.
        if (target.Scene is not { } scene) return;
        // What joined it since goes too.
        MarkDestroyed(target);
        // Hooks run while scene and parent are still in place; only then are the ties cut.
        Finish(target);
        // Under a destroyed parent it stays a child and goes with it. If child and parent are both
        // queued, child first, the parent's Finish meets the child again, but its cleared flags
        // keep hooks from running twice.
        if (target.Transform.Parent is { IsAlive: true }) target.Transform.LeaveParent();
        else if (target.Transform.Parent is null) scene.RemoveRoot(target);
        Forget(target);
    }

    static void Finish(SceneObject at)
    {
        foreach (var component in at.Components) Finish(component);
        foreach (var child in at.Transform.Children) Finish(child.SceneObject);
        if (!at.ActiveInHierarchy) return;
        at.ActiveInHierarchy = false;
        at.Transform.OnActiveChanged();
    }

    static void Finish(Component component)
    {
        // OnDisabled comes before OnDestroyed, and only if the component was running.
        Disable(component);
        if ((component.State & ComponentState.Created) == 0 || !component.Class.Has(Hooks.Destroyed)) return;
        // Cleared so that a component destroyed alone and again with its object gets OnDestroyed
        // once.
        component.State &= ~ComponentState.Created;
        try { component.OnDestroyed(); }
        catch (Exception error) { Log.Exception(error, component); }
    }

    static void Forget(SceneObject at)
    {
        // An empty scene is what tells Remove that a child still waiting in the list has been
        // dealt with.
        at.Scene = null;
        foreach (var child in at.Transform.Children) Forget(child.SceneObject);
    }
}
