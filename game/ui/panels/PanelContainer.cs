using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A window that hosts panels and shows one of them at a time. It opens and closes with a movement, can be dragged, and closes
/// with "cancel". Closing waits for the end of the frame, so that whoever re-opens it within the frame finds it open.
/// </summary>
public partial class PanelContainer : UiElement, ICancelable
{
    /// <summary>Left out: the panels among its children.</summary>
    [Authored] Panel[] _panels = [];
    [Authored] PanelContainerExclusivity _exclusivity;
    [Authored] PanelID[] _excludedPanels = [];
    [Authored] bool _closeOnCancel = true;
    [Authored] PanelContainerFlags _flags =
        PanelContainerFlags.BlockCursorContext | PanelContainerFlags.BlockCameraInput | PanelContainerFlags.BlockDPadInput;
    [Authored] Label? _titleField;

    PanelContainerState _state;
    int _openedIn = -1;

    public Panel? OpenPanel { get; private set; }

    public Panel[] Panels => _panels.Length > 0 ? _panels : _panels = [.. ChildPanels()];

    public PanelID ID => OpenPanel.OrNull()?.ID ?? PanelID.None;

    public PanelContainerExclusivity Exclusivity => _exclusivity;

    public IReadOnlyList<PanelID> ExcludedPanels => _excludedPanels;

    public PanelContainerFlags Flags => _flags;

    public bool CloseOnCancel => _closeOnCancel;

    /// <summary>It comes by itself, and nobody has to close it: a talk, or word of something achieved.</summary>
    public bool IsNotice => !_closeOnCancel && _exclusivity == PanelContainerExclusivity.None;

    /// <summary>What leaves the player his view, as a notice does, lies in nobody's way.</summary>
    public Front Front => OpenPanel.OrNull() is PausingPanel ? Front.Menu
        : _exclusivity == PanelContainerExclusivity.Exclusive ? Front.Window
        : _flags.HasFlag(PanelContainerFlags.BlockCameraInput) ? Front.Panel
        : Front.World;

    public PanelContainerState State
    {
        get => _state;
        private set
        {
            if (_state == value) return;
            _state = value;
            OpenPanel.OrNull()?.OnContainerStateChanged(value);
        }
    }

    public void Initialize()
    {
        foreach (var panel in Panels) panel.Initialize();
    }

    public bool CanOpen(PanelID id, IPanelContext? context) =>
        Array.Exists(Panels, panel => panel.Exists() && panel.CanBeOpened(id, context));

    public bool TryGetPanel(PanelID id, [NotNullWhen(true)] out Panel? panel) =>
        (panel = Array.Find(Panels, candidate => candidate.Exists() && candidate.ID == id)).Exists();

    public void SetFlags(PanelContainerFlags flags)
    {
        if (flags == _flags) return;
        _flags = flags;
        GameManager.UIManager?.MarkFlagsDirty();
    }

    IEnumerable<Panel> ChildPanels()
    {
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i).SceneObject.TryGet<Panel>(out var panel)) yield return panel;
    }

    public virtual bool Open(PanelID id, IPanelContext? context)
    {
        var chosen = Array.Find(Panels, panel => panel.Exists() && panel.Open(id, context));
        if (!chosen.Exists()) return false;
        if (chosen != OpenPanel)
        {
            // The new panel stands before the old one goes: no frame without a window.
            OpenPanel.OrNull()?.Close();
            OpenPanel = chosen;
            chosen.OnContainerStateChanged(State);
        }
        _openedIn = Frame.Number;
        if (SceneObject.ActiveSelf) OnOpen();
        else SceneObject.SetActive(true);
        if (_titleField.Exists()) _titleField.Term = chosen.Title;
        ShowTutorialButton();
        RectTransform.RebuildLayout();
        return true;
    }

    public void Close()
    {
        if (!SceneObject.ActiveSelf || State == PanelContainerState.Closing) return;
        State = PanelContainerState.Closing;
        FinalUpdate.RegisterOneShot(FinalClose);
        WrackleInputManager.RemoveCancelable(this);
    }

    public bool TryCancel()
    {
        Cancel();
        return true;
    }

    // The press that opened it doesn't close it.
    internal void Cancel()
    {
        if (_closeOnCancel && _openedIn != Frame.Number) Close();
    }

    protected override void OnEnabled()
    {
        // It was closed in the frame in which its layer came back.
        if (State == PanelContainerState.Closing) return;
        SpendPress();
        if (_openEasing == Easing.None || _tween == PanelContainerTween.None) OnOpen();
        else
        {
            State = PanelContainerState.Opening;
            StartOpenTween();
            if (_closeOnCancel) WrackleInputManager.PushCancelable(this);
        }
        GameManager.UIManager?.AddOpenPanel(this);
    }

    protected override void OnDisabled()
    {
        // Hidden with its layer on its way out: it mustn't come back with the layer.
        if (State == PanelContainerState.Closing && SceneObject.ActiveSelf) FinalUpdate.RegisterOneShot(FinalClose);
        else State = PanelContainerState.Closed;
        GameManager.UIManager?.RemoveOpenPanel(this);
        WrackleInputManager.RemoveCancelable(this);
    }

    protected override void OnLateFrame()
    {
        // The panel's own button has closed it: the empty window must not go on forbidding things.
        if (OpenPanel.Exists() && !OpenPanel.IsOpen()) Close();
        // Another page of the window may have no lesson.
        else ShowTutorialButton();
        // The interface may have been made larger since it was dragged to an edge.
        if (!_draggable) return;
        var place = OnScreen(RectTransform.AnchoredPosition);
        if (!place.Near(RectTransform.AnchoredPosition)) RectTransform.AnchoredPosition = place;
    }

    void OnOpen()
    {
        // Re-opened on its way out: it turns round where it is.
        if (State == PanelContainerState.Closing && _tweenCoroutine is { IsDone: false }) StartOpenTween();
        State = PanelContainerState.Open;
        if (_closeOnCancel) WrackleInputManager.PushCancelable(this);
    }

    void FinalClose()
    {
        if (!this.Exists() || State != PanelContainerState.Closing) return;
        SpendPress();
        // In a hidden layer, as during a talk, nothing can move.
        if (_closeEasing == Easing.None || _tween == PanelContainerTween.None || !IsActiveAndEnabled) OnClose();
        else StartCloseTween();
    }

    void SpendPress()
    {
        if (!IsNotice) EventSystem.SpendPress();
    }

    void OnClose()
    {
        var closing = OpenPanel;
        OpenPanel = null;
        if (closing.Exists() && closing.IsOpen()) closing.Close();
        SceneObject.SetActive(false);
        State = PanelContainerState.Closed;
    }
}
