namespace WrackleGame;

/// <summary>Rows to drag, with something on each.</summary>
public sealed class WorkRows : Component
{
    [Authored] Template _row = null!;

    static readonly string[] Work =
    [
        "Fishing", "Cooking", "Building", "Salvage", "Cleaning", "Repairs", "Research", "Cargo", "Gardening", "Watch",
    ];
    static readonly string[] Signs =
    [
        "fishing", "pot", "hammer", "crane", "recycle", "wrench", "microscope", "crate", "sprout", "eye",
    ];

    protected override void OnStarted()
    {
        var list = Get<ScrollView>()!.Content!;
        for (var i = 0; i < Work.Length; i++)
        {
            var row = _row.Root.Instantiate(list);
            row.Name = Work[i];
            row.GetInChildren<Label>()!.Text = Work[i];
            row.Transform.Children[0].SceneObject.Get<Image>()!.Sprite = Assets.Get<Sprite>(Signs[i]);
        }
    }
}
