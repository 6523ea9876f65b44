namespace Keel;

/// <summary>The components that take part in a frame stage, in [Order] and then creation order.</summary>
sealed class FrameHooks(Hooks hook, ComponentState listed, Action<Component> call)
{
    static readonly PerProcess<FrameHooks[]> Lists = new(() =>
    [
        new(Hooks.PhysicsStep, ComponentState.InPhysicsList, c => c.OnPhysicsStep()),
        new(Hooks.Frame, ComponentState.InFrameList, c => c.OnFrame()),
        new(Hooks.LateFrame, ComponentState.InLateFrameList, c => c.OnLateFrame()),
    ]);

    readonly List<Component> _added = [];
    Component[] _members = new Component[64];
    int _count;

    public static FrameHooks PhysicsStep => Lists.Value[0];
    public static FrameHooks Frame => Lists.Value[1];
    public static FrameHooks LateFrame => Lists.Value[2];

    public static void Join(Component component)
    {
        const Hooks any = Hooks.PhysicsStep | Hooks.Frame | Hooks.LateFrame;
        if ((component.Class.Hooks & any) == 0) return;
        foreach (var list in Lists.Value) list.Add(component);
    }

    void Add(Component component)
    {
        // Still listed since it was disabled a moment ago: it keeps its place.
        if (!component.Class.Has(hook) || (component.State & listed) != 0) return;
        component.State |= listed;
        // No physics step comes while time stands, so its list would keep all that is made and destroyed meanwhile.
        if (_added.Count == _added.Capacity) _added.RemoveAll(static waiting => waiting.Destroyed);
        _added.Add(component);
    }

    /// <summary>
    /// Calls every running member. Who joins meanwhile waits for the next pass; who left is dropped on the way.
    /// </summary>
    public void Run()
    {
        if (_added.Count > 0) Merge();
        int read = 0, kept = 0, count = _count;
        while (read < count)
        {
            try
            {
                while (read < count)
                {
                    var component = _members[read++];
                    if (component.Destroyed || (component.State & ComponentState.Running) == 0)
                    {
                        component.State &= ~listed;
                        continue;
                    }
                    if (++kept < read) _members[kept - 1] = component;
                    // Enabled again by an earlier member, before it ever started: that comes first.
                    if ((component.State & ComponentState.Started) != 0) call(component);
                }
            }
            catch (Exception error) { Log.Exception(error, _members[kept - 1]); }
        }
        Array.Clear(_members, kept, count - kept);
        _count = kept;
    }

    void Merge()
    {
        if (_added.Count > 1) _added.Sort(Lifecycle.CreationOrder);
        var total = _count + _added.Count;
        if (total > _members.Length) Array.Resize(ref _members, Math.Max(total, _members.Length * 2));
        var old = _count - 1;
        var added = _added.Count - 1;
        for (var at = total - 1; added >= 0; at--)
        {
            var isOldLater = old >= 0 && Lifecycle.CreationOrder(_members[old], _added[added]) > 0;
            _members[at] = isOldLater ? _members[old--] : _added[added--];
        }
        _count = total;
        _added.Clear();
    }
}
