using WrackleGame;

namespace Wrackle.Tests;

// Numbers and signs explain themselves under the pointer, and grey buttons when they are clicked.
sealed partial class Inspector
{
    static readonly Vector2 Aside = new(10, 300);

    readonly HashSet<string> _asked = [];
    readonly List<PointerHit> _hits = [];

    void CheckTooltips(List<Sight> sights)
    {
        Town.Override(Assets.Get<UISettings>("ui"), "_tooltipDelay", 0f);
        foreach (var tooltip in Scenes.FindAll<Tooltip>())
            if (!tooltip.GetAllInChildren<Graphic>().Exists(part => part.TakesPointer))
                Note(tooltip, "has a tooltip, but nothing that a pointer could rest on");
        foreach (var sight in sights)
        {
            // What the pointer has changed on its way here is gone.
            if (sight.Graphic.OrNull() is not { IsActiveAndEnabled: true } || FollowsTheWorld(sight.Graphic)) continue;
            var isGrey = sight.Graphic.Get<Selectable>() is { Interactable: false } and not NotificationLogLine;
            var isMute = (IsNumber(sight.Graphic) || IsLoneSign(sight.Graphic)) && !IsPlain(sight.Graphic);
            var question = $"{sight.Path} {isGrey}";
            if (!(isGrey || isMute) || _asked.Contains(question) || !TryPointAt(sight.Graphic)) continue;
            _asked.Add(question);
            var tooltip = ReadTooltip();
            if (isMute && tooltip == "")
                Note(sight.Graphic, "has no tooltip:",
                    (sight.Graphic as Label).OrNull()?.Text ?? _hits.FirstOrDefault().Object.OrNull()?.Name ?? "");
            if (isGrey && AskWhy() == "") Note(sight.Graphic, "is grey and doesn't say why:", tooltip.ReplaceLineEndings(" "));
        }
        if (!Mouse.Position.Near(Aside)) MoveTo(Aside);
    }

    /// <summary>
    /// A window's cross, what stands beside its name in a menu or on a page of the guide, and the drifters' table with its key.
    /// </summary>
    static bool IsPlain(UiElement part) => part.Name is "Close" or "Version"
        || part.GetInParents<SurvivalGuide>().Exists() && part.GetInParents<ScrollView>().Exists()
        || part.GetInParents<DrifterCell>().Exists() && part.GetInParents<DrifterTable>().Exists()
        || part is Label && part.GetInParents<PauseMenuWindow>().Exists() || part.GetInParents<Dropdown>().Exists();

    static bool IsNumber(Graphic graphic) => graphic is Label label && label.PlainText.Any(char.IsDigit) && !IsWords(label);

    static bool IsWords(Label label) => label.PlainText.Count(letter => char.IsLetter(letter) || letter == '?') > 2;

    /// <summary>A small picture with no word in its control, or else beside it.</summary>
    static bool IsLoneSign(Graphic graphic)
    {
        if (graphic is not Image { ShownSprite: not null, RectTransform.Height: < 64 }) return false;
        var control = graphic.GetInParents<Selectable>().OrNull();
        var company = control.Exists() ? control.Transform : graphic.Transform.Parent!;
        return !company.SceneObject.GetAllInChildren<Label>().Exists(IsWords);
    }

    /// <summary>False for what lies behind another window.</summary>
    bool TryPointAt(Graphic graphic)
    {
        graphic.GetInParents<ScrollView>().OrNull()?.Reveal(graphic.RectTransform);
        var middle = graphic.Transform.ToWorld(
            new((graphic is Label label ? label.TextRect : graphic.RectTransform.Rect).Center, 0));
        var point = new Vector2(middle.X, middle.Y);
        EventSystem.Current!.RaycastAll(point, _hits);
        if (_hits is [{ Canvas: { }, Object: { } hit }, ..] && SheetOf(hit.Transform) != SheetOf(graphic.Transform)) return false;
        MoveTo(point);
        return true;
    }

    void MoveTo(Vector2 point)
    {
        Devices.Post(new MouseMoved(point, Vector2.One));
        game.Step(0);
    }

    string ReadTooltip()
    {
        if (Read("Box") is { Length: > 0 } plain) return plain;
        // The cards of buildings take their time.
        game.Run(0.6f, frame: 0.3f);
        return Scenes.FindFirst<BuildableTooltip>().OrNull()?.Name ?? "";
    }

    string AskWhy()
    {
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        game.Step(0);
        var reason = Read("Error");
        if (reason != "") Scenes.FindFirst<TooltipButtonTooltip>()!.SceneObject.SetActive(false);
        MoveTo(Aside);
        return reason;
    }

    string Read(string bubble)
    {
        var text = TooltipPanel.Instance!.GetAllInChildren<Label>()
            .Find(label => label.Transform.Parent!.SceneObject.Name == bubble);
        if (!text.Exists()) return "";
        if (Placeholder().IsMatch(text.PlainText)) Note(text, $"is a placeholder: {text.PlainText}");
        return text.PlainText;
    }
}
