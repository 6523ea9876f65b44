namespace WrackleGame;

/// <summary>A boat in a row: a click selects it, and a button takes it to another berth.</summary>
public sealed class BoatEntry : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Image _image = null!;
    [Authored] Button _selectButton = null!, _moveButton = null!;
    [Authored] BoatMovementCursorProperties _movementCursorProperties = null!;

    Boat? _boat;

    protected override void OnCreated()
    {
        _selectButton.Clicked.Add(SelectBoat);
        _moveButton.Clicked.Add(Move);
    }

    protected override void OnFrame() => _moveButton.Interactable = _boat.Exists() && _boat.CanBeMoved();

    public void Initialize(Boat boat)
    {
        (_boat, _name.Text, _image.Sprite) = (boat, boat.Buildable.Name, boat.Buildable.Properties.Icon);
        _moveButton.Interactable = boat.CanBeMoved();
    }

    public void SelectBoat()
    {
        if (_boat.Exists()) Selector.Select(_boat.SceneObject, ObjectType.Buildable, playSelectionSound: true);
    }

    public void Move()
    {
        if (!_boat.Exists()) return;
        _movementCursorProperties.Initialize(_boat.Buildable, _boat.Buildable.VisualIndex);
        GameManager.CursorManager?.Activate(_movementCursorProperties);
        GameManager.UIManager?.ClosePanel(PanelID.BuildablePanel);
    }
}
