namespace WrackleGame;

/// <summary>
/// What a drifter holds and carries. The markers of its clips arrive here: they put tools into its hands, and tell the tasks
/// that wait for them.
/// </summary>
public sealed class AnimationTools : Component
{
    public enum Socket { LeftFloater = 0, RightFloater = 1, LeftHip = 2, RightHip = 3, LeftHand = 4, RightHand = 5 }

    // Tools are never destroyed: the one that a drifter puts away is the next one that any other takes.
    static readonly PerScene<Dictionary<SceneObject, Stack<SceneObject>>> SpareTools = new(() => []);

    [Authored] Animator _animator = null!;
    [Authored] Transform _chestSocket = null!;
    [Authored] Transform _backSocket = null!;
    [Authored] Dictionary<Socket, Transform> _sockets = [];

    readonly (SceneObject Template, SceneObject Instance)?[] _held = new (SceneObject, SceneObject)?[(int)Socket.RightHand + 1];
    Agent? _agent;
    DrifterLoad? _backpack;

    public Signal<DrifterRigItemEvent> DrifterRigEvent { get; } = new();
    public Signal<DrifterRigEventType> DrifterRigTypeEvent { get; } = new();

    /// <summary>Goods are to be seen in the drifter's arms.</summary>
    public bool IsCarrying => _backpack.Exists() && _backpack.Shown.Count > 0 && _backpack.Transform.Parent == _chestSocket;

    /// <summary>None in a portrait.</summary>
    public DrifterLoad? Load => _backpack;

    protected override void OnCreated() => _animator.MarkerPassed.Add(OnMarker);

    /// <summary>A figure in a portrait has no drifter, and carries nothing.</summary>
    public void Initialize(Agent? agent)
    {
        _agent = agent;
        if (!agent.Exists()) return;
        _backpack = agent.Properties.BackpackPrefab.Instantiate(_chestSocket);
        agent.Inventory.InventoryUpdatedEvent.Add(CheckForBackpack);
    }

    /// <summary>The load is in the arms while those are free, and on the back for swimming and for work.</summary>
    public void CheckForBackpack()
    {
        if (!_backpack.Exists() || !_agent.Exists()) return;
        var isFree = _agent.CurrentActivity is Activity.Idling or Activity.Moving or Activity.MovingWithItem
            or Activity.ItemTaking or Activity.ItemDropping;
        var socket = isFree && !_agent.IsInWater ? _chestSocket : _backSocket;
        if (_backpack.Transform.Parent != socket) _backpack.Transform.SetParent(socket, keepWorld: false);
        _backpack.Show(_agent.Inventory);
    }

    public SceneObject? ReturnHeld(Socket socket) => _held[(int)socket]?.Instance;

    /// <summary>No template empties the socket.</summary>
    public void SetSocket(Socket socket, SceneObject? template)
    {
        ref var held = ref _held[(int)socket];
        if (ReferenceEquals(held?.Template, template)) return;
        if (held is var (oldTemplate, oldInstance)) ReleaseToolInstance(oldTemplate, oldInstance);
        held = null;
        if (!template.Exists() || !_sockets.TryGetValue(socket, out var parent)) return;
        var tool = ReturnToolInstance(template);
        tool.Transform.SetParent(parent, keepWorld: false);
        tool.Transform.CopyLocalPositionRotationAndScale(template.Transform);
        tool.SetLayerRecursively(parent.SceneObject.Layer);
        held = (template, tool);
    }

    public void ClearAnimationTools()
    {
        for (var socket = 0; socket < _held.Length; socket++) SetSocket((Socket)socket, null);
    }

    static SceneObject ReturnToolInstance(SceneObject template)
    {
        var spares = SpareTools.Value.GetOrCreate(template);
        while (spares.TryPop(out var spare))
        {
            // It may have gone with the figure that held it last.
            if (!spare.Exists()) continue;
            spare.SetActive(true);
            return spare;
        }
        return template.Instantiate();
    }

    static void ReleaseToolInstance(SceneObject template, SceneObject instance)
    {
        if (!instance.Exists()) return;
        instance.SetActive(false);
        SpareTools.Value.GetOrCreate(template).Push(instance);
    }

    static Socket? SocketOf(string marker) => marker switch
    {
        "SetLeftHand" or "ClearLeftHand" => Socket.LeftHand,
        "SetRightHand" or "ClearRightHand" => Socket.RightHand,
        "SetLeftHip" or "ClearLeftHip" => Socket.LeftHip,
        "SetRightHip" or "ClearRightHip" => Socket.RightHip,
        "SetLeftFloater" or "ClearLeftFloater" => Socket.LeftFloater,
        "SetRightFloater" or "ClearRightFloater" => Socket.RightFloater,
        _ => null,
    };

    void OnMarker(ClipMarker marker)
    {
        if (marker.Asset is DrifterRigEventType moment) moment.Dispatch(this);
        else if (marker.Asset is DrifterRigItemEvent itemMoment) itemMoment.Dispatch(this);
        else if (SocketOf(marker.Name) is { } socket) SetSocket(socket, (marker.Asset as Template)?.Root);
    }
}
