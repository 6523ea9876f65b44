/*
 * Shows a single picture at a fixed size, which can link to another page.
 */
using System.Numerics;

namespace WrackleGame;

public sealed class ImageWidget : ParameterWidget<ImageWidget.Parameters>
{
    public sealed record Parameters(Sprite? Sprite, Vector2 Dimensions, string Link = "") : BaseParameters;

    [Authored] GuidePicture _image = null!;

    protected override void Show(Parameters parameters)
    {
        _image.Show(parameters.Sprite);
        _image.Resize(parameters.Dimensions);
        LinkableSurvivalGuideWidget.AddTo(_image, parameters.Link);
    }

    /// <summary>
    /// Image, width and height are required, and only the link may be missing. A width of 64 and a
    /// height of 48 become both the minimum and the preferred size in GuidePicture.Resize.
    /// </summary>
    protected override Parameters Read(Dictionary<string, object?> json)
    {
        const string noSize = "Image Widget must have valid dimensions.";
        var sprite = JSONExtensions.LoadSprite(json.Require<string>("image", "Image Widget must have Sprite."));
        return new(sprite, new(json.Require<long>("width", noSize), json.Require<long>("height", noSize)),
            json.OptionalText("link"));
    }
}
