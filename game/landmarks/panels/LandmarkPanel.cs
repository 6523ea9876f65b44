/*
 * Shows one landmark's name, picture, description, feature and actions from Open until Close. Open
 * finds the behaviour, lets go of the one shown before, fills the panel and listens for two
 * events: an update redraws the action blocks, a completed action the description and feature.
 * _actionsBehaviour is the landmark shown, null while there is none, and Release clears it
 * together with the listeners and the landmark's IsPanelOpen.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The selected landmark: how to get there, and a block for each of its actions.</summary>
public sealed class LandmarkPanel : Panel
{
    [Authored] Label _title = null!, _description = null!;
    [Authored] Image _picture = null!;
    [Authored] LandmarkFeatureEntry _feature = null!;
    [Authored] Button _closeButton = null!;
    [Authored] LandmarkActionUI[] _landmarkActionUIs = [];
    [Authored] LandmarkPanelProjectButtons _buttons = null!;
    [Authored] SelectableGroup _selectableGroup = null!;

    ActionsBehaviour? _actionsBehaviour;

    /// <summary>
    /// The context comes first; the selected landmark counts only when the context is no
    /// ActionsBehaviour.
    /// </summary>
    public static bool TryGetLandmarkBehaviour(IPanelContext? context, [NotNullWhen(true)] out ActionsBehaviour? behaviour)
    {
        behaviour = context as ActionsBehaviour
            ?? Selector.ReturnSelectedObjectComponent<Landmark>(ObjectType.Landmark).OrNull()?.Behaviour as ActionsBehaviour;
        return behaviour is not null;
    }

    public override void Initialize() => _closeButton.Clicked.Add(ClickClose);

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && TryGetLandmarkBehaviour(context, out _);

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (!TryGetLandmarkBehaviour(context, out var behaviour) || !base.Open(id, context)) return false;
        // Opened for a second landmark without a Close between, the panel would otherwise leave
        // IsPanelOpen set on the first and add its listeners twice.
        Release();
        (_actionsBehaviour, behaviour.IsPanelOpen) = (behaviour, true);
        (_title.Term, _picture.Sprite) = (behaviour.NameTerm, behaviour.UIIcon);
        Describe(behaviour);
        DisplayLandmarkActionUIs(behaviour);
        _selectableGroup.Call();
        GameEventDispatcher.AddListener(GameEventType.LandmarkNotificationUpdate, OnLandmarkUpdated);
        GameEventDispatcher.AddListener(GameEventType.LandmarkActionCompleted, OnActionCompleted);
        return true;
    }

    public override void Close()
    {
        if (_actionsBehaviour is not { } shown) return;
        // Before the deselection, so that a Close it may set off finds no landmark and returns at
        // the top.
        Release();
        if (shown.IsSelected()) Selector.Deselect(Selector.Selection);
        base.Close();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Null before the first Open and after Close, when there is nothing to redraw.
        if (_actionsBehaviour is { } shown) DisplayLandmarkActionUIs(shown);
    }

    public T ReturnLandmarkActionUI<T>() where T : LandmarkActionUI =>
        _landmarkActionUIs.OfType<T>().FirstOrDefault().OrNull()
        ?? throw new NotSupportedException($"There is no {typeof(T).Name}: add one to the landmark panel's action UIs.");

    public void DisplayLandmarkActionUIs(ActionsBehaviour behaviour)
    {
        _buttons.Initialize(behaviour);
        // All go off first, since an action that is skipped below switches nothing on. With three
        // actions of which two require scouting, an unscouted landmark gets one InitializeUI.
        foreach (var block in _landmarkActionUIs) block.SceneObject.SetActive(false);
        foreach (var action in behaviour.Actions)
            if (!action.RequiresScouting || behaviour.IsScouted) action.InitializeUI(this);
        _selectableGroup.Initialize(false);
    }

    void Release()
    {
        _actionsBehaviour?.IsPanelOpen = false;
        _actionsBehaviour = null;
        GameEventDispatcher.RemoveListener(GameEventType.LandmarkNotificationUpdate, OnLandmarkUpdated);
        GameEventDispatcher.RemoveListener(GameEventType.LandmarkActionCompleted, OnActionCompleted);
    }

    void Describe(ActionsBehaviour behaviour)
    {
        _description.Term = behaviour.PresentDescription;
        _feature.Initialize(behaviour.PresentFeature);
    }

    void OnLandmarkUpdated(GameEvent? gameEvent)
    {
        // The event may tell of another landmark, so its behaviour is compared with the one shown.
        if (gameEvent is LandmarkNotificationEvent update && _actionsBehaviour is { } shown && update.LandmarkBehaviour == shown)
            DisplayLandmarkActionUIs(shown);
    }

    void OnActionCompleted(GameEvent? gameEvent)
    {
        if (gameEvent is LandmarkNotificationEvent done && _actionsBehaviour is { } shown && done.LandmarkBehaviour == shown)
            Describe(shown);
    }
}
