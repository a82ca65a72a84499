// The desktop program.
int main() {}
