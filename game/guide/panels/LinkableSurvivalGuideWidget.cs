using System.Numerics;

namespace WrackleGame;

/// <summary>A picture or a label that grows under the pointer and opens a page of the guide.</summary>
public sealed class LinkableSurvivalGuideWidget
    : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerClickHandler
{
    const float PictureScale = 1.1f, TextScale = 1.05f;

    Vector3 _defaultScale = Vector3.One;
    float _hoverScale = 1;

    public string Link { get; private set; } = "";

    /// <summary>Nothing for an empty link.</summary>
    public static void AddTo(Component part, string link)
    {
        if (link.Length > 0)
            part.SceneObject.Add<LinkableSurvivalGuideWidget>().Initialize(link, part is Label ? TextScale : PictureScale);
    }

    // Its page is gone before the pointer leaves.
    protected override void OnDisabled() => Transform.LocalScale = _defaultScale;

    public void Initialize(string link, float scale) => (Link, _defaultScale, _hoverScale) = (link, Transform.LocalScale, scale);

    public void OnPointerEnter(PointerEvent e) => Transform.LocalScale = _defaultScale * _hoverScale;

    public void OnPointerExit(PointerEvent e) => Transform.LocalScale = _defaultScale;

    // Only what took the press gets the click, and else the row's button would take it.
    public void OnPointerDown(PointerEvent e) { }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) SurvivalGuideGUIHelper.OpenSurvivalGuidePage(Link);
    }
}
