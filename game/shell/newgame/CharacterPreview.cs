using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>One drifter on the crew screen, alive before a camera of its own. The player may ask for somebody else.</summary>
public sealed class CharacterPreview : UiElement
{
    const int PictureWidth = 520, PictureHeight = 280;

    /// <summary>
    /// In per cent: how often a wish decides only the past, and as often only the present. Otherwise it decides both.
    /// </summary>
    const int OneSidedChance = 45;

    [Authored] Image _portrait = null!;
    /// <summary>With a camera and a <see cref="PortraitDrifter"/> below it.</summary>
    [Authored] SceneObject _stagePrefab = null!;
    [Authored] Label _name = null!;
    [Authored] DrifterStoryBlock _past = null!, _present = null!;
    [Authored] Button _rerollButton = null!;
    [Authored] Txt_DrifertAttributeTypeDropDown _preferenceDropdown = null!;

    PortraitDrifter _stand = null!;
    AttributeType _attributeBias = AttributeType.None;

    public AgentDescriptor AgentDescriptor { get; private set; } = null!;

    public Signal Rerolled { get; } = new();

    protected override void OnCreated()
    {
        _rerollButton.Clicked.Add(Reroll);
        _preferenceDropdown.OnSelectionChanged.Add(SetAttributeBias);
    }

    protected override void OnDisabled() => _portrait.Texture = null;

    /// <summary>Those that raise the attribute; all, where none does.</summary>
    public static IReadOnlyList<DrifterAttributesEffect> FilterBackgrounds(IReadOnlyList<DrifterAttributesEffect> backgrounds,
        AttributeType bias) =>
        backgrounds.Where(background => background.ReturnModifier(bias) > 0).ToList() is { Count: > 0 } fitting
            ? fitting
            : backgrounds;

    public void Initialize(Transform cameraParent, Vector3 position)
    {
        AgentDescriptor = AgentDescriptor.CreateInstance();
        var stage = _stagePrefab.Instantiate(cameraParent);
        stage.Transform.LocalPosition = position;
        var camera = stage.GetInChildren<Camera>()!;
        PortraitGenerator.SetUpCamera(camera, new(PictureWidth, PictureHeight));
        _portrait.Texture = camera.Target;
        _stand = stage.GetInChildren<PortraitDrifter>()!;
        SetInfo();
    }

    /// <summary>Whoever hasn't learnt it gives way to somebody who has, and does nothing better.</summary>
    public void SetAttributeBias(AttributeType attributeBias)
    {
        _attributeBias = attributeBias;
        var hasLearntIt = AgentDescriptor.PastBackground?.ReturnModifier(attributeBias) > 0;
        if (attributeBias != AttributeType.None && !hasLearntIt) Draw(decidesPast: true, decidesPresent: false);
    }

    public void Reroll()
    {
        var lot = Dice.Shared.Range(0, 100);
        Draw(decidesPast: lot is < OneSidedChance or >= 2 * OneSidedChance, decidesPresent: lot >= OneSidedChance);
    }

    void Draw(bool decidesPast, bool decidesPresent)
    {
        var properties = AgentDescriptor.Properties;
        AgentDescriptor.Reroll(
            FilterBackgrounds(properties.PastBackgrounds, decidesPast ? _attributeBias : AttributeType.None).GetRandom(),
            FilterBackgrounds(properties.PresentBackgrounds, decidesPresent ? _attributeBias : AttributeType.None).GetRandom());
        SetInfo();
        Rerolled.Raise();
    }

    void SetInfo()
    {
        _stand.Enable(AgentDescriptor, Activity.CrewScreenPortrait);
        _stand.SkipTo(Dice.Shared.Fraction());
        _name.Text = AgentDescriptor.Name;
        _past.Initialize(AgentDescriptor, AgentDescriptor.PastBackground);
        _present.Initialize(AgentDescriptor, AgentDescriptor.PresentBackground);
    }
}
