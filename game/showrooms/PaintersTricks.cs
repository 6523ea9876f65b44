/*
 * Builds a small exhibit for each special way of painting, all from OnStarted and independent of
 * one another. Outline marks models that are already in the scene; the Show methods create their
 * own objects below this one, mostly through Make. The portrait is the only one that uses a second
 * camera, whose picture is then hung up as a sign.
 */
using System.Numerics;
using Keel;

namespace WrackleGame;

/// <summary>
/// One of each thing that can be painted besides houses and people: outlines, plans, rings, lines, signs, portraits.
/// </summary>
public sealed class PaintersTricks : Component
{
    [Authored] ModelView _hovered = null!, _chosen = null!, _portrayed = null!;

    protected override void OnStarted()
    {
        Outline(_hovered, new(1, 1, 1), 0);
        Outline(_chosen, new(1, 0.78f, 0.25f), 1);
        ShowPlan();
        ShowRing();
        ShowWay();
        ShowPortrait();
        ShowWords();
    }

    static void Outline(ModelView target, Color color, int order)
    {
        var mark = target.Add<OutlineMark>();
        mark.Color = color;
        mark.Order = order;
        mark.Collect();
    }

    void ShowPlan()
    {
        var plan = Make("Plan", new(-9, 0, 6)).Add<ModelView>();
        plan.Model = Models.Get("square");
        // The model has to be set first, since the loop restyles the meshes that come with it.
        foreach (var mesh in plan.Meshes)
            (mesh.Material, mesh.Tint, mesh.CastsShadow) = (Material.Preview, new(0.45f, 0.9f, 0.5f), false);
    }

    void ShowRing()
    {
        const float radius = 7;
        var ring = Make("Ring", new(-1, 0, 8)).Add<MeshRenderer>();
        // Scale and shader distance both follow from the radius, here a scale of 1.4 for 7, and
        // have to change together.
        ring.Transform.LocalScale = new(radius / 5);
        // A copy, so that the values set below don't reach others who use the shared ring
        // material.
        ring.Material = Material.Ring.Copy();
        ring.Material.Values.Set("_SelectionDistance", radius);
        ring.Material.Values.Set("_SelectionColor", new Color(1, 0.95f, 0.8f));
        ring.Material.Values.Set("_OutsideSwimmingCollor", new Color(0.9f, 0.35f, 0.25f));
        ring.Material.Values.Set("_SwimmingRange", 10f);
        ring.Mesh = MeshShapes.Plane(24);
    }

    void ShowWay()
    {
        var way = Make("Way", new(0, 0.2f, 0)).Add<LineRenderer>();
        (way.LiesFlat, way.Width, way.Tint) = (true, 0.25f, new(1, 1, 1, 0.8f));
        way.SetPoints([new(4, 0, 9), new(1, 0, 7), new(-3, 0, 8), new(-6, 0, 6.5f)]);
    }

    void ShowPortrait()
    {
        // Texture and sign are both square, so the portrait isn't stretched; another shape for one
        // needs the same for the other.
        var texture = new RenderTexture(256, 256);
        var camera = Make("Portraitist", default).Add<Camera>();
        // Hung on the model without keeping its world place, so the pose below counts from the
        // model and the camera goes where it goes. That is why Make gets no real position.
        camera.Transform.SetParent(_portrayed.Transform, keepWorld: false);
        camera.Transform.SetLocalPose(new(0.4f, 1.6f, 2), Angles.FromEuler(6, 191, 0));
        (camera.FieldOfView, camera.Clear, camera.Background, camera.Target) =
            (30, ClearMode.Color, new(0.86f, 0.77f, 0.61f), texture);
        _portrayed.SceneObject.Layer = 5;
        // The parts need the layer as well as the object itself: the camera's mask below lets in
        // layer 5 alone, and a part on another layer would be missing from the portrait.
        foreach (var part in _portrayed.Parts) part.Layer = 5;
        camera.Layers = 1 << 5;

        var sign = Make("Sign", new(-5, 6, 7)).Add<SpriteRenderer>();
        (sign.Texture, sign.Size) = (texture, new(3));
    }

    /// <summary>A canvas in the world, drawn as sharply as those on the screen.</summary>
    void ShowWords()
    {
        // Made without Make, because a canvas and what lies on it need a RectTransform.
        var canvas = new SceneObject("Words", Transform, new RectTransform()).Add<Canvas>();
        canvas.Space = CanvasSpace.World;
        canvas.RectTransform.SizeDelta = new(300, 60);
        canvas.Transform.SetLocalPose(new(9, 6.4f, 3), Angles.FromEuler(25, 165, 0));
        // Turns layout units into world units: 300 by 60 becomes 6 by 1.2.
        canvas.Transform.LocalScale = new(0.02f);
        var board = new SceneObject("Board", canvas.Transform, new RectTransform()).Add<Image>();
        board.Style = Assets.Get<BoxStyle>("sign");
        board.RectTransform.Stretch();
        var words = new SceneObject("Text", canvas.Transform, new RectTransform()).Add<Label>();
        (words.Style, words.Text, words.Align) = (Assets.Get<TextStyle>("title"), "General store", Align.MiddleCenter);
        words.RectTransform.Stretch();
    }

    /// <summary>
    /// Places count from this object, so the whole exhibition moves with it.
    /// </summary>
    SceneObject Make(string name, Vector3 place)
    {
        var made = new SceneObject(name, Transform);
        made.Transform.LocalPosition = place;
        return made;
    }
}
