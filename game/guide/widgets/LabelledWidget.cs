using System.Numerics;

namespace WrackleGame;

/// <summary>What the rows with a picture and a label have in common.</summary>
public abstract record LabelledParameters(Sprite? Sprite, string Link, Sprite? BackgroundSprite, Color BackgroundColor)
    : BaseWidget.BaseParameters;

/// <summary>A row with a picture. One that leads somewhere is also a button, which a gamepad can reach.</summary>
public abstract class LabelledWidget<T> : ParameterWidget<T> where T : LabelledParameters
{
    [Authored] GuidePicture _image = null!;
    [Authored] Button _button = null!;

    /// <summary>Shows that the row leads somewhere.</summary>
    [Authored] SceneObject? _linkSign;

    protected void ShowRow(T parameters, Vector2 pictureSize, params Label[] texts)
    {
        _image.Show(parameters.Sprite);
        _image.ShowBackground(parameters.BackgroundSprite, parameters.BackgroundColor);
        _image.Resize(pictureSize);

        var link = parameters.Link;
        _button.Enabled = link.Length > 0;
        _linkSign.OrNull()?.SetActive(link.Length > 0);
        if (link.Length == 0) return;
        _button.Clicked.Add(() => SurvivalGuideGUIHelper.OpenSurvivalGuidePage(link));
        LinkableSurvivalGuideWidget.AddTo(_image, link);
        foreach (var text in texts) LinkableSurvivalGuideWidget.AddTo(text, link);
    }

    protected static T WithOptions(T parameters, Dictionary<string, object?> json)
    {
        LabelledParameters row = parameters;
        return (T)(row with
        {
            BackgroundSprite = JSONExtensions.LoadSprite(json.OptionalText("background")),
            BackgroundColor = ReadColor(json.OptionalText("background-color")),
            Link = json.OptionalText("link"),
        });
    }

    /// <summary>"#rrggbb", or the name of an ink.</summary>
    static Color ReadColor(string text) =>
        Assets.TryGet<Ink>(text, out var ink) ? ink.Color : Color.TryParse(text, out var color) ? color : Color.White;
}
