/*
 * Shows one gull, handed over either as the bird itself or through its descriptor. Open checks
 * that context, stores the bird and fills the panel; OnFrame then rereads the bird every frame and
 * closes the panel once it no longer exists. The button handlers are attached once in Initialize
 * and look up the current Bird at each click, so they need no renewal when another gull is shown.
 */
namespace WrackleGame;

/// <summary>The selected gull: what it is at, and how many more days it will put up with things.</summary>
public sealed class BirdPanel : Panel
{
    [Authored] Label _textName = null!, _taskText = null!, _happinessText = null!;
    [Authored] Image _imagePortrait = null!;
    [Authored] TermRef _needsRescuingText, _homelessText, _housedText;
    [Authored] ImageSegmentBar _happinessBar = null!;
    [Authored] Icon _happinessBarIcon = null!;
    [Authored] Image _happinessIcon = null!;
    [Authored] InventoryView _inventoryView = null!;
    [Authored] Button _closeButton = null!, _renameButton = null!;
    [Authored] Button _focusButton = null!, _houseButton = null!, _releaseButton = null!;

    public Bird? Bird { get; private set; }

    public override void Initialize()
    {
        _closeButton.Clicked.Add(ClickClose);
        _renameButton.Clicked.Add(PopUpNameChange);
        _focusButton.Clicked.Add(LockOnBird);
        _houseButton.Clicked.Add(LockOnHouse);
        _releaseButton.Clicked.Add(() => Bird.OrNull()?.AskToFreeBird());
    }

    protected override void OnFrame()
    {
        if (Bird.Exists()) UpdatePanel(Bird);
        else GameManager.UIManager?.ClosePanel(ID);
    }

    public override bool CanBeOpened(PanelID id, IPanelContext? context) =>
        id == ID && BirdOf(context).Exists() && AgentPanel.CanBeOpened();

    public override bool Open(PanelID id, IPanelContext? context)
    {
        // Bird is replaced only after both checks have passed, so a refused opening leaves the
        // gull on show untouched. CanBeOpened has found a living bird by then, which is why the
        // result below is taken as not null.
        if (!CanBeOpened(id, context) || !base.Open(id, context)) return false;
        Bird = BirdOf(context)!;
        _imagePortrait.Sprite = Bird.Descriptor.Portrait;
        _inventoryView.Initialize(Bird.Inventory);
        UpdatePanel(Bird);
        return true;
    }

    public override void Close()
    {
        // Deselecting the gull leads back into this method, and this check ends the second call.
        if (!IsOpen()) return;
        // First, since letting go of the gull asks the panel to close again.
        base.Close();
        if (!Bird.Exists()) return;
        Selector.Deselect(Bird.SceneObject);
    }

    /// <summary>
    /// A descriptor may have no bird at present, and a context of another kind gives null as well;
    /// CanBeOpened turns both down.
    /// </summary>
    static Bird? BirdOf(IPanelContext? context) => context is BirdDescriptor descriptor ? descriptor.Bird : context as Bird;

    void UpdatePanel(Bird bird)
    {
        var isOurs = bird.IsInPlayerCommunity();
        // Only an idle gull outside the player's community counts as waiting for rescue. In
        // another state, or once it has joined, its own task description is shown.
        var isWaiting = !isOurs && bird is { CanBeRescued: true, State: Bird.BirdState.Idle };
        _textName.Text = bird.Name;
        _taskText.Term = isWaiting ? _needsRescuingText : bird.ReturnTaskDescription();
        _happinessText.Term = bird.BirdHouse.Exists() ? _housedText : _homelessText;
        _happinessBar.SetValue(bird.Happiness, bird.HappinessMaxValue);
        _happinessBarIcon.Initialize(bird.ReturnHappinessIcon());
        _happinessIcon.Sprite = bird.HappinessIcon;
        _houseButton.Interactable = bird.BirdHouse.Exists();
        _releaseButton.Interactable = _renameButton.Interactable = isOurs;
    }

    void PopUpNameChange()
    {
        if (Bird.Exists()) AgentPanel.AskForName(Bird.Descriptor);
    }

    void LockOnBird()
    {
        // For a gull outside the boat radius the click does nothing and the camera stays where it
        // is.
        if (Bird.Exists() && WorldManager.IsInBoatRadius(Bird.Transform.Position))
            CameraController.Instance?.Lock(Bird.SceneObject, zoomLevel: 0);
    }

    void LockOnHouse()
    {
        if (Bird.OrNull()?.BirdHouse.OrNull() is not { } house) return;
        CameraController.Instance?.Lock(house.SceneObject, zoomLevel: 0);
        Selector.Select(house.SceneObject, ObjectType.Buildable, playSelectionSound: true);
    }
}
