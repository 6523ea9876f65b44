using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One source of a drifter's mood. Every drifter has a copy of each, which counts only while it is active.</summary>
public abstract class MoraleEffect : PersistentProperties, IComparable<MoraleEffect>, IUIProperties
{
    /// <summary>Found again by its definition, so that effects can be added and reordered between saving and loading.</summary>
    [Serializable]
    public class BasePersistentData(MoraleEffect effect)
    {
        public int PropertiesIndex = effect.PropertiesIndex;
    }

    [Authored] protected int _modifier;
    [Authored] protected TermRef _description;
    [Authored] protected Sprite? _icon;

    protected Agent _agent = null!;

    readonly List<Action> _subscriptions = [];

    public override Types Type => Types.MoraleEffect;
    public int PropertiesIndex => GetIndex();

    public Signal UpdatedEvent { get; } = new();

    /// <summary>What it does to the drifter's attributes just now.</summary>
    public DrifterAttributesEffect? CurrentEffect { get; private set; }

    string IUIProperties.Name => "";
    string IUIProperties.Description => ReturnDescription();
    Sprite? IUIProperties.Icon => ReturnSprite();

    public static string ReturnStackedDescription(string description, int stacks) => $"<b>{stacks}x</b> {description}";

    public void Initialize(Agent agent)
    {
        _agent = agent;
        Subscribe();
    }

    /// <summary>Called by <see cref="Morale"/> in every frame.</summary>
    public virtual void Update() { }

    /// <summary>It hears of nothing from now on.</summary>
    public void Destroy()
    {
        foreach (var unsubscribe in _subscriptions) unsubscribe();
        _subscriptions.Clear();
    }

    public abstract bool IsActive();

    public virtual int ReturnModifier() => _modifier;

    public virtual string ReturnDescription() => _description.Text;

    public virtual Sprite? ReturnSprite() => _icon;

    public bool TryReturnAttributeEffect([NotNullWhen(true)] out DrifterAttributesEffect? effect) =>
        (effect = CurrentEffect) is not null;

    public virtual BasePersistentData ReturnPersistentData() => new(this);

    /// <summary>After the drifter's vitals and attributes.</summary>
    public virtual void Restore(BasePersistentData persistentData) { }

    /// <summary>The happiest first.</summary>
    public int CompareTo(MoraleEffect? other) => other?.ReturnModifier().CompareTo(ReturnModifier()) ?? -1;

    protected virtual void Subscribe() { }

    protected virtual void Activate() => Announce(GameEventType.MoraleEffectActivated);

    protected virtual void Deactivate() => Announce(GameEventType.MoraleEffectDeactivated);

    /// <summary>For an effect that is on or off by a flag: tells of a change only.</summary>
    protected void Switch(ref bool flag, bool isOn)
    {
        if (flag == isOn) return;
        flag = isOn;
        if (isOn) Activate();
        else Deactivate();
    }

    /// <summary>The entry for so many stacks, or the last one, takes the place of the one before.</summary>
    protected void SetCurrentEffect(DrifterAttributesEffect[] effects, int stacks)
    {
        if (CurrentEffect is not null) _agent.Attributes.RemoveEffect(CurrentEffect);
        CurrentEffect = effects.GetValueOrNull(Math.Min(stacks, effects.Length) - 1);
        if (CurrentEffect is not null) _agent.Attributes.AddEffect(CurrentEffect);
    }

    protected void Listen(GameEventType type, Action<GameEvent?> listener)
    {
        GameEventDispatcher.AddListener(type, listener);
        _subscriptions.Add(() => GameEventDispatcher.RemoveListener(type, listener));
    }

    protected void Listen(Signal signal, Action listener)
    {
        signal.Add(listener);
        _subscriptions.Add(() => signal.Remove(listener));
    }

    protected void Listen<T>(Signal<T> signal, Action<T> listener)
    {
        signal.Add(listener);
        _subscriptions.Add(() => signal.Remove(listener));
    }

    /// <summary>To news of this effect's own drifter.</summary>
    protected void ListenToDrifter(GameEventType type, Action<AgentEvent> listener) => Listen(type, gameEvent =>
    {
        if (gameEvent is AgentEvent news && news.Agent == _agent) listener(news);
    });

    /// <summary>To news that only those hear who live in the player's town.</summary>
    protected void ListenToTown(GameEventType type, Action<GameEvent?> listener) => Listen(type, gameEvent =>
    {
        if (_agent.IsInPlayerCommunity()) listener(gameEvent);
    });

    void Announce(GameEventType type)
    {
        UpdatedEvent.Raise();
        AchievementEvent.Dispatch(type, this);
    }
}

/// <summary>A row of a table in which the last row that a value reaches holds.</summary>
public readonly record struct MoraleEffectModifierThreshold(
    [field: Authored] float Threshold, [field: Authored] int Modifier, [field: Authored] TermRef Description)
{
    /// <summary>Below all rows, one that gives nothing.</summary>
    public static MoraleEffectModifierThreshold Find(MoraleEffectModifierThreshold[] table, float value) =>
        table.LastOrDefault(row => row.Threshold <= value);
}
