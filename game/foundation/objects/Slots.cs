namespace WrackleGame;

/// <summary>Places below a transform where things can be put.</summary>
public abstract class Slots
{
    [Authored] public Transform? Parent;
    [Authored] public TransformData[] TransformData = [];

    public int Count => TransformData.Length;

    /// <summary>Unless places are authored, takes those anchors of the parent's model: "seat" gives seat_1, seat_2.</summary>
    public void PlaceAtAnchors(string name)
    {
        if (Count > 0 || Parent.OrNull()?.SceneObject.Get<ModelView>() is not { } model) return;
        TransformData =
        [
            .. model.Anchors(name)
                .Select(anchor => new TransformData(anchor.LocalPosition, anchor.LocalRotation.Euler(), Vector3.One)),
        ];
    }
}
