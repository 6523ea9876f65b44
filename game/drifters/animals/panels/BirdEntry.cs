namespace WrackleGame;

/// <summary>A resident of a bird house: its name, what it is at and how it feels.</summary>
public sealed class BirdEntry : CustomButton
{
    [Authored] Label _nameText = null!;
    [Authored] Icon _state = null!, _happiness = null!;

    Bird? _bird;

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked.Add(SelectBird);
    }

    public void Initialize(Bird bird)
    {
        _bird = bird;
        _nameText.Text = bird.Name;
        _state.Initialize(bird.ReturnStateIcon());
        _happiness.Initialize(bird.ReturnHappinessIcon());
    }

    void SelectBird()
    {
        if (_bird.Exists()) Selector.Select(_bird.SceneObject, ObjectType.Bird, playSelectionSound: true);
    }
}
