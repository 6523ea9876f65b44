namespace WrackleGame;

/// <summary>A switch with the picture of one type of boat.</summary>
public sealed class MooringPointToggle : UiElement
{
    [Authored] public Toggle Toggle = null!;
    [Authored] Image _boatImage = null!;

    public BoatType BoatType { get; private set; }

    /// <summary>With the new value and its type of boat.</summary>
    public Signal<bool, BoatType> OnValueChanged { get; } = new();

    protected override void OnCreated() => Toggle.ValueChanged.Add(value => OnValueChanged.Raise(value, BoatType));

    /// <summary>Those who listened to it for another type are forgotten.</summary>
    public void Initialize(BoatType boatType, Sprite? boatSprite, TermRef boatName)
    {
        (BoatType, _boatImage.Sprite) = (boatType, boatSprite);
        Get<Tooltip>()?.LocalizedText = boatName;
        OnValueChanged.Clear();
    }
}
