// Edited for each deployment: scheme and host of the server that holds the mall.
window.shellSettings = { server: 'https://mall.example.com' }
