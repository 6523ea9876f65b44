namespace Keel;

/// <summary>On or off; within a group at most one is on.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Authored] bool _isOn;
    [Authored] Graphic? _mark;
    [Authored] BoxStyle? _onStyle, _offStyle;
    [Authored] ToggleGroup? _group;
    [Authored] bool _joinsGroupAbove;

    public Signal<bool> ValueChanged { get; } = new();

    /// <summary>Setting it tells the listeners, whoever sets it; an equal value tells nobody.</summary>
    public bool IsOn { get => _isOn; set => Set(value, notify: true); }

    /// <summary>Visible while it is on.</summary>
    public Graphic? Mark { get => _mark; set { _mark = value; ShowValue(); } }

    /// <summary>What its box wears while it is on.</summary>
    public BoxStyle? OnStyle { get => _onStyle; set { _onStyle = value; ShowValue(); } }

    public ToggleGroup? Group
    {
        get => _group.OrNull();
        set
        {
            if (ReferenceEquals(_group, value)) return;
            _group.OrNull()?.Leave(this);
            _group = value;
            if (IsActiveAndEnabled) _group.OrNull()?.Join(this);
        }
    }

    /// <summary>Without a group of its own it joins the nearest one above when it is created.</summary>
    public bool JoinsGroupAbove { get => _joinsGroupAbove; set => _joinsGroupAbove = value; }

    public virtual void SetIsOnWithoutNotify(bool value) => Set(value, notify: false);

    void Set(bool value, bool notify)
    {
        if (_isOn == value) return;
        var group = IsActiveAndEnabled ? Group : null;
        if (!value && group.Exists() && !group.MaySwitchOff(this)) return;
        _isOn = value;
        ShowValue();
        if (value) group.OrNull()?.SwitchOthersOff(this, notify);
        if (notify) ValueChanged.Raise(value);
    }

    protected virtual void ShowValue()
    {
        if (_mark.Exists()) _mark.SceneObject.SetActive(_isOn);
        if (_onStyle is null || TargetGraphic is not Image box) return;
        _offStyle ??= box.Style;
        box.Style = _isOn ? _onStyle : _offStyle;
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        if (_joinsGroupAbove && !_group.Exists()) _group = GetInParents<ToggleGroup>();
        ShowValue();
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Group.OrNull()?.Join(this);
    }

    protected internal override void OnDisabled()
    {
        Group.OrNull()?.Leave(this);
        base.OnDisabled();
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) Flip();
    }

    public virtual void OnSubmit(UiEvent e) => Flip();

    void Flip()
    {
        if (IsUsable) IsOn = !IsOn;
    }
}
